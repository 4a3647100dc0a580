/*
 * Draws one line with a title and a button that opens the review modal. The season decides first:
 * outside it the status query is skipped and nothing is drawn. Within it, the status tells whether
 * the offer was answered, and the check-in in progress gives both the options of the modal and the
 * button's words.
 */
import { View } from 'react-native';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { parseISODate } from '@common/lib/dates';
import { ReviewScreenRoute } from './routes';
import { useIsYearlyReviewSeason } from './useIsYearlyReviewSeason';
import { getYearlyReviewOptions, useYearlyReview } from './useYearlyReview';

/** In January, leads back to the review of last year, for whoever has answered its offer. */
export function YearlyReviewRow() {
  const { showModal } = useNavigation();
  const isSeason = useIsYearlyReviewSeason();
  const status = useYearlyReview({ track, skip: !isSeason, fetchPolicy: 'cache-first' });
  // Out of season the callback ends before the refetch, so a skipped query stays unsent.
  useReloadOn(['reviews'], () => !isSeason || status.refetch());

  const { inProgressCheckin, hasStartedLastYearReview, hasCompletedLastYearReview, hasDismissedYearlyReview } = status;
  const hasAnswered = hasStartedLastYearReview || hasCompletedLastYearReview || hasDismissedYearlyReview;
  if (!isSeason || !hasAnswered) return null;

  const options = getYearlyReviewOptions(inProgressCheckin);
  // No check-in, no index and index 0 all count as unread. A completed review with a new pass at
  // page 3 therefore says "Resume".
  const isUnread = !inProgressCheckin?.lastPageIndexViewed;
  const title = hasCompletedLastYearReview && isUnread ? 'See it again' : isUnread ? 'Open review' : 'Resume';
  return (
    <View className="flex-row items-center justify-between gap-sm border-t border-divider-primary p-default">
      <QelText weight="medium">{`${parseISODate(options.startDate).year}’s review`}</QelText>
      <DefaultButton size="small" onPress={() => showModal(ReviewScreenRoute, options)}>
        {title}
      </DefaultButton>
    </View>
  );
}
