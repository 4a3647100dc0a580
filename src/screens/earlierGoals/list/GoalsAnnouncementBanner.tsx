/*
 * Shows a coloured banner that opens the announcement of the new goals. One press handler covers
 * the whole banner, so the underlined words are only a hint and have no action of their own.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import { newPalette } from '@/theme/palettes';
import { GOALS_V3_ANALYTICS_IDENTIFIER, WalkthroughEventNames } from '@common/constants/analytics';

/**
 * Given in fractions of the banner's size, so x 1 is its right edge and y 0 its top.
 */
const RIGHT = { x: 1, y: 0 };
/**
 * Read once when the module loads, so the colours don't follow a theme change.
 */
const COLORS = [newPalette.red11[0], newPalette.orange11[0]] as const;

/** Offers the update to savings goals. */
export function GoalsAnnouncementBanner() {
  const { showModalByName } = useNavigation();
  // Only swaps one word in the text, "beta" or "experience".
  const isBeta = useIsFeatureFlagOn('feat-show-beta-messaging-goals-v3-mobile', 'on');

  function open() {
    // The source tells this way in from others that report the same event.
    track(WalkthroughEventNames.Opened, { identifier: GOALS_V3_ANALYTICS_IDENTIFIER, source: 'banner' });
    showModalByName('GoalsAnnouncementScreen');
  }

  return (
    <QelPressable onPress={open} className="overflow-hidden rounded-lg active:opacity-80">
      <LinearGradient colors={COLORS} end={RIGHT}>
        <View className="flex-row items-center gap-sm p-default">
          <Icon name="target" size={20} color="content.white" />
          <QelText size="sm" weight="medium" className="flex-1 text-white">
            {`A completely reimagined Goals ${isBeta ? 'beta' : 'experience'} is here! `}
            <QelText size="sm" weight="medium" className="text-white underline">
              Learn more
            </QelText>
            .
          </QelText>
        </View>
      </LinearGradient>
    </QelPressable>
  );
}
