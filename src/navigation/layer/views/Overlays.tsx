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
  // On iOS, sheets lie above the app's own window.
  return Platform.OS === 'ios' ? <FullWindowOverlay>{overlays}</FullWindowOverlay> : overlays;
}

const styles = StyleSheet.create({ passTouches: { pointerEvents: 'box-none' } });
