/*
 * Shows a title and the moving dots while a review loads, above an empty strip that takes the
 * footer's place, so that the space for the content stays about the same once the pages arrive.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { QelText } from '@/components/qel/QelText';
import { spacePx } from '@/theme/tokens';
import { WEEKLY_REVIEW, YEARLY_REVIEW } from '@common/copy/reviews';
import { CirclesLoadingIndicator } from './CirclesLoadingIndicator';

/**
 * Leaves out the bottom padding, which is added below in the same way as in ReviewFooter. It has
 * to follow that footer's layout.
 */
const FOOTER_HEIGHT = 112;

export function getReviewLoadingTitle(isCurrentMonth: boolean, isYearlyReview: boolean) {
  // Comes first, so isCurrentMonth makes no difference to a yearly review.
  if (isYearlyReview) return YEARLY_REVIEW.LOADING;
  return isCurrentMonth ? WEEKLY_REVIEW.LOADING.CURRENT_MONTH : WEEKLY_REVIEW.LOADING.PAST_MONTH;
}

export function ReviewLoading({ title }: { title: string }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <>
      <View className="flex-1 items-center justify-center">
        <QelText size="xs" weight="bold" color="secondary" className="mb-xl px-xl text-center tracking-wider uppercase">
          {title}
        </QelText>
        <CirclesLoadingIndicator />
      </View>
      {/* Holds the footer's room. */}
      <View className="bg-background-page" style={{ height: FOOTER_HEIGHT + bottom + spacePx.default }} />
    </>
  );
}
