import { StyleSheet } from 'react-native';

import { DemoModeEventNames } from '@common/constants/analytics';

import { QelDynamicIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { track } from '@/lib/analytics/analytics';
import { navigation } from '@/navigation/navigation';
import { useBottomInset } from '@/navigation/useBottomInset';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { spacePx } from '@/theme/tokens';

const BUTTON_HEIGHT = 44;

/** The height at the foot of a screen that the button takes, to be left free by whatever else floats there. */
export function useDemoButtonRoom() {
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  const bottomInset = useBottomInset();
  return isPrivacyMode ? bottomInset + spacePx.lg + BUTTON_HEIGHT : 0;
}

function openDemoModeSettings() {
  track(DemoModeEventNames.ModalOpened, { source: 'floating button' });
  navigation.navigate('PrivacyModeSettings', { isModal: true });
}

/** While privacy mode is on, tells why the numbers are hidden and leads to the switch. */
export function FloatingDemoModeButton() {
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  const bottomInset = useBottomInset();
  if (!isPrivacyMode) return null;

  return (
    <QelView
      className="absolute right-0 left-0 items-center"
      style={[styles.passThrough, { bottom: bottomInset + spacePx.lg }]}
    >
      <QelPressable
        onPress={openDemoModeSettings}
        style={{ minHeight: BUTTON_HEIGHT }}
        className="focus-ring-outside flex-row items-center gap-xs rounded-pill border border-overlay-secondary-7 bg-content-black px-default opacity-90 shadow-md active:opacity-70 web:hover:opacity-100"
      >
        <QelDynamicIcon name="eye" color="content.white" />
        <QelText size="sm" weight="medium" color="white">
          Demo mode
        </QelText>
      </QelPressable>
    </QelView>
  );
}

// In a browser "box-none" works only from a style sheet.
const styles = StyleSheet.create({ passThrough: { pointerEvents: 'box-none' } });
