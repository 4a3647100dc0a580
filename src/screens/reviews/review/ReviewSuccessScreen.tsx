/*
 * Ends a monthly review with a check mark and confetti, under the name of its month. The X and
 * Finish both dismiss the modal. Four seconds after opening, requestReview is called without
 * waiting for its result, so the celebration comes first.
 */
import { useWindowDimensions, View } from 'react-native';
import { SafeAreaView, useSafeAreaInsets } from 'react-native-safe-area-context';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { Confetti } from '@/components/kit/motion/Confetti';
import { QelText } from '@/components/qel/QelText';
import { useTimeout } from '@/lib/hooks/useTimeout';
import { useNavigation } from '@/navigation/useNavigation';
import { RequestReviewTrigger, useRequestReviewIfAppropriate } from '@/screens/appReview/useRequestReviewIfAppropriate';
import { spacePx } from '@/theme/tokens';
import { WEEKLY_REVIEW } from '@common/copy/reviews';
import { formatISODate } from '@common/lib/dates';
import { Close } from './Close';

/**
 * A window 699 high gets a check mark of 140, one of 700 gets 180.
 */
const SMALL_WINDOW_HEIGHT = 700;
const REQUEST_DELAY_MS = 4000;
/**
 * Has to match the width of the X, or the title between the two is off the middle.
 */
const CLOSE_SIZE = 24;

const { TITLE, SUBTITLE } = WEEKLY_REVIEW.SUCCESS;

/** The end of a monthly review. */
export function ReviewSuccessScreen({ startDate }: { startDate: string }) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const { height } = useWindowDimensions();
  // For '2026-03-01' this is the full name, March, which goes into both the title bar and the
  // subtitle.
  const month = formatISODate(startDate, 'MMMM');
  const requestReview = useRequestReviewIfAppropriate(RequestReviewTrigger.MonthlyReview);
  useTimeout(() => void requestReview(), REQUEST_DELAY_MS);

  // SafeAreaView covers only the top edge. The bar with Finish adds the bottom inset to its own
  // padding, so its background reaches down to the screen's edge. Confetti comes last, which draws
  // it over the rest.
  return (
    <Screen backgroundColor="background.primary">
      <SafeAreaView edges={['top']} style={{ flex: 1 }}>
        <View className="flex-row items-center justify-between px-xl pt-default">
          {/* Balances the X, so that the title stands in the middle. */}
          <View style={{ width: CLOSE_SIZE }} />
          <QelText weight="medium">{`${month}’s progress`}</QelText>
          <Close color="content.primary" />
        </View>
        <ScrollView contentContainerClassName="grow items-center justify-center p-xl">
          <CheckAnimation size={height < SMALL_WINDOW_HEIGHT ? 140 : 180} />
          <QelText role="heading" aria-level={1} size="xl" weight="medium" className="mt-xl text-center">
            {TITLE}
          </QelText>
          <QelText color="secondary" className="mt-xs max-w-75 text-center">
            {SUBTITLE(month)}
          </QelText>
        </ScrollView>
      </SafeAreaView>
      <View className="bg-background-primary p-xl shadow-upcast" style={{ paddingBottom: bottom + spacePx.default }}>
        <PrimaryButton size="large" wide onPress={dismissModal}>
          Finish
        </PrimaryButton>
      </View>
      <Confetti />
    </Screen>
  );
}
