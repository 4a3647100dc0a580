/*
 * Shows one month of reviews on a calendar, above a header with the month's state and a button
 * that opens the review. useShownMonth keeps the month and whether the calendar is folded: an
 * answer of the query sets them first, then the arrows and the header change them. The month and
 * its details go through the helpers of reviewMonth, which give the bands, icons, texts and kind
 * of button. The same two supply the dates and the checkin for the review screen.
 */
import { DateTime } from 'luxon';
import { useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { track } from '@/lib/analytics/analytics';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { ReviewScreenRoute } from '@/screens/reviews/routes';
import { YearlyReviewRow } from '@/screens/reviews/YearlyReviewRow';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { DashboardEventNames } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { Mobile_ReviewDashboardQueryDocument, type Mobile_ReviewDashboardQueryQuery } from '@common/generated/graphql';
import { parseISODate, toISODate } from '@common/lib/dates';
import { DashboardCard } from '../card/DashboardCard';
import { DashboardCardHeader } from '../card/DashboardCardHeader';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { getDashboardWidgetSource, type DashboardWidgetProps } from '../widgetHelpers';
import { ArrowsTitleSelector } from './ArrowsTitleSelector';
import { CalendarGrid } from './CalendarGrid';
import {
  findMonth,
  getCalendarHighlightRanges,
  getCalendarIcons,
  getCheckinInfo,
  getDashboardContent,
  getInitialDashboardDate,
} from './reviewMonth';

const WIDGET = DashboardWidgetName.REVIEW;

/** The month that the card shows. It is chosen once, when the first answer is there, and then by the arrows. */
function useShownMonth(data: Mobile_ReviewDashboardQueryQuery | undefined) {
  // The last answer that was dealt with. It lets the block below run once for each new answer
  // instead of on every render.
  const [seen, setSeen] = useState<typeof data>();
  const [picked, setPicked] = useState<DateTime>();
  const [isExpanded, setIsExpanded] = useState(true);
  // Never set back, so a later answer doesn't fold a card again that was opened by hand.
  const [hasFolded, setHasFolded] = useState(false);

  const currentMonth = DateTime.now().startOf('month').setLocale('en-US');
  // Cut to the start of the month, as the arrows move by whole months. Joining on 2026-03-04 makes
  // March the first month that can be reached.
  const joinMonth = data && parseISODate(data.me.createdAt).startOf('month');
  const checkins = data?.reviewCheckinsByMonth;

  // React allows a component to set its own state while rendering and then renders it again at
  // once. setSeen has to be part of this, or the condition would hold each time and the rendering
  // would never end.
  if (data && data !== seen) {
    setSeen(data);
    // A month that is already picked survives a refetch; only the first answer decides on one. The
    // value is kept in shown, because picked still has its old value in this pass.
    const shown = picked ?? getInitialDashboardDate(checkins, joinMonth);
    setPicked(shown);
    // With nothing left to review, the card steps back, but only once.
    const isUpToDate =
      shown.hasSame(currentMonth, 'month') && getCheckinInfo(shown, findMonth(shown, checkins)).hasCompletedEntireMonth;
    if (isUpToDate && !hasFolded) {
      setHasFolded(true);
      setIsExpanded(false);
    }
  }

  // The current month stands in until the first answer has picked one.
  const month = (picked ?? currentMonth).setLocale('en-US');
  // Returns a handler, not a month. Where a limit is reached, undefined is given instead, and this
  // is what removes the arrow: no step back from the month of joining, none forward from the
  // current one.
  const step = (months: number) => () => setPicked(month.plus({ months }));
  return {
    month,
    details: findMonth(month, checkins),
    isCurrentMonth: month.hasSame(currentMonth, 'month'),
    goBack: joinMonth && month <= joinMonth ? undefined : step(-1),
    goForward: month >= currentMonth ? undefined : step(1),
    isExpanded,
    toggle: () => setIsExpanded(!isExpanded),
  };
}

/** A month on a calendar, with what of it was reviewed and what is waiting. */
export function ReviewDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const theme = useTheme();
  const { showModal } = useNavigation();
  const { data, error, refetch } = useMockableQuery(Mobile_ReviewDashboardQueryDocument, shouldUseMockData);
  // The other cards don't wait for this one.
  useDashboardWidgetLifecycle(WIDGET, false);

  const { month, details, isCurrentMonth, isExpanded, toggle, goBack, goForward } = useShownMonth(data);
  // month is a new object on each render and would defeat the memo below. Its ISO date is the same
  // text for the same month, so the marks are made again only when the month, details or theme
  // change.
  const monthKey = toISODate(month);
  const marks = useMemo(() => {
    // Parsed back from the key, so that the memo depends on nothing but what is in its list.
    const start = parseISODate(monthKey);
    return {
      startDate: start,
      highlightRanges: getCalendarHighlightRanges(start, details, theme),
      dateIcons: getCalendarIcons(start, details),
    };
  }, [monthKey, details, theme]);
  const { title, subtitle, buttonTitle, buttonType } = getDashboardContent(month, details);
  // The header folds the calendar only for the current month, and only once all of it is reviewed.
  // A folded card can be opened in any case, since the header below also takes a press while it is
  // folded.
  const canFold = isCurrentMonth && getCheckinInfo(month, details).hasCompletedEntireMonth;
  const OpenButton = buttonType === 'primary' ? PrimaryButton : DefaultButton;

  // The review ends with the month or today, whichever is earlier: on 2026-03-10, March runs to
  // 2026-03-10 and February to 2026-02-28. For a month without details, checkin is undefined.
  function openReview() {
    track(DashboardEventNames.DashboardWidgetClicked, { type: WIDGET, destination: ReviewScreenRoute.routeName });
    showModal(ReviewScreenRoute, {
      startDate: monthKey,
      endDate: toISODate(DateTime.min(month.endOf('month'), DateTime.now())),
      checkin: details?.inProgressCheckin,
      source: getDashboardWidgetSource(WIDGET),
    });
  }

  return (
    <DashboardCard
      hideHeader
      testID="dashboard-review"
      isLoading={!data && !error}
      loadingView={<LoadingArea className="h-90" />}
      widgetError={!data && error ? { message: ERROR_MESSAGES.REVIEW } : null}
      getData={() => refetch()}
      showEmptyState={shouldUseMockData}
    >
      <ExpandableView expanded={isExpanded}>
        <ArrowsTitleSelector
          title={month.toFormat('MMMM y')}
          onPressLeft={goBack}
          onPressRight={goForward}
          style={styles.month}
        />
        <CalendarGrid {...marks} />
      </ExpandableView>
      <DashboardCardHeader
        title={title}
        subtitle={subtitle}
        showHeaderBorder={false}
        onPress={canFold || !isExpanded ? toggle : undefined}
        isExpanded={isExpanded}
      >
        {isExpanded && (
          <OpenButton size="small" style={styles.button} onPress={openReview}>
            {buttonTitle}
          </OpenButton>
        )}
      </DashboardCardHeader>
      {!shouldUseMockData && <YearlyReviewRow />}
    </DashboardCard>
  );
}

/**
 * alignSelf keeps the button from stretching to the full width of a column.
 */
const styles = StyleSheet.create({
  month: { padding: spacePx.default },
  button: { alignSelf: 'flex-start', marginTop: spacePx.sm },
});
