import { Platform, StyleSheet, View } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';
import { AboveKeyboard } from '@/platform/AboveKeyboard';
import { getOptions } from '../items';
import { useOverlayIds } from '../overlays';
import { Host } from './Host';

export function Overlays() {
  const ids = useOverlayIds();
  if (ids.length === 0) return null;
  const overlays = ids.map((id) => (
    <View
      key={id}
      style={[StyleSheet.absoluteFill, !getOptions(id).overlay?.interceptTouchOutside && styles.passTouches]}
    >
      <AboveKeyboard>
        <Host id={id} />
      </AboveKeyboard>
    </View>
  ));
  if (Platform.OS !== 'ios') return overlays;
  // Sheets lie above the app's own window, so these need one too. VoiceOver must still reach what is around them.
  return <FullWindowOverlay unstable_accessibilityContainerViewIsModal={false}>{overlays}</FullWindowOverlay>;
}

const styles = StyleSheet.create({ passTouches: { pointerEvents: 'box-none' } });
