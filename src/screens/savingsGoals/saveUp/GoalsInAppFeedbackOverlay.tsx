import { StyleSheet, View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelDynamicIcon } from '@/components/qel/QelIcon';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useBottomInset } from '@/navigation/useBottomInset';
import { useNavigation } from '@/navigation/useNavigation';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { GoalsInAppFeedbackModalScreenRoute } from '../routes';

/** Whether savings goals are presented as a beta. */
const useShowBetaTagGoalsV3 = () => useIsFeatureFlagOn('feat-show-beta-messaging-goals-v3-mobile', 'on');

/** During the beta, a button for feedback over the bottom edge of the screen. */
export function GoalsInAppFeedbackOverlay() {
  const { showModal } = useNavigation();
  const bottom = useBottomInset();
  const isBeta = useShowBetaTagGoalsV3();
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  if (!isBeta || isPrivacyMode) return null;
  return (
    <View className="absolute inset-x-0 items-center" style={[styles.layer, { bottom: bottom + 16 }]}>
      <QelButton
        size="md"
        className="shadow-lg"
        icon={<QelDynamicIcon name="message-circle" />}
        onPress={() => showModal(GoalsInAppFeedbackModalScreenRoute)}
      >
        Share beta feedback
      </QelButton>
    </View>
  );
}

/** Lets the end of a list scroll clear of the button. */
export const GoalsInAppFeedbackOverlayPlaceholder = () => useShowBetaTagGoalsV3() && <View className="h-12" />;

const styles = StyleSheet.create({ layer: { pointerEvents: 'box-none' } });
