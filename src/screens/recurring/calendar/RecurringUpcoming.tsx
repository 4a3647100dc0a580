/*
 * Puts together the screen for one month: a scrolling list of items by status, with the calendar,
 * the totals and the review band as its header. `startDate` drives it all: the calendar changes
 * it, the month query follows, and groups, items and summary come back from that query. While
 * another month loads, the earlier figures may stay, faded after a short delay. The streams are a
 * separate request that feeds the review band and the summary's offers. In disabled mode the month
 * query is mocked, the streams are skipped and scrolling is off.
 */
import { DateTime } from 'luxon';
import { useCallback } from 'react';
import { View } from 'react-native';
import { ReviewActionButton } from '@/components/kit/buttons/ReviewActionButton';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { LinkButton } from '@/components/pages/LinkButton';
import { QelText } from '@/components/qel/QelText';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useLoading } from '@/lib/hooks/useLoading';
import { useShownMonth } from '@/lib/hooks/useShownMonth';
import { useNavigation } from '@/navigation/useNavigation';
import { getMonthTitle, getMonthTitleWithPreposition } from '@common/lib/recurring/dateTexts';
import { AddRecurringButton } from '../components/AddRecurringButton';
import type { ItemHandlers } from '../components/useItemHandlers';
import { RecurringList } from '../lists/RecurringList';
import { useRecurringStreams } from '../review/useRecurringStreams';
import { RecurringDateModalRoute, RecurringReviewScreenRoute } from '../routes';
import { CalendarGrid } from './CalendarGrid';
import { MonthSummary } from './MonthSummary';
import { useRecurringMonth } from './useRecurringMonth';

/** Most months load too soon for the last one to fade. */
const FADE_AFTER_MS = 250;

interface Props {
  handlers: ItemHandlers;
  onPressAddRecurring: () => void;
  /** The household has no accounts: a sample month stands in, out of reach. */
  disabled: boolean;
  /** Any day of the month to begin with. */
  firstDay?: string;
}

/**
 * Stays mounted at a count of zero and is folded by `ExpandableView`, so the caller doesn't have
 * to remove it.
 */
function ReviewBand({ count }: { count: number }) {
  const { push } = useNavigation();
  return (
    <ExpandableView expanded={count > 0} style={{ width: '100%' }}>
      <View className="bg-nav-bar-primary-background px-default pb-default lg:bg-transparent lg:pt-default lg:pb-0">
        <ReviewActionButton
          title="Recurring items to review"
          subtitle={`${count} remaining`}
          icon="stack"
          onPress={() => push(RecurringReviewScreenRoute)}
        />
      </View>
    </ExpandableView>
  );
}

interface NothingMoreDueProps {
  /**
   * Filters may hide items that are still due, so the text then limits its claim to what they let
   * through.
   */
  isFiltered: boolean;
  nextMonth: DateTime;
  onPressNext: () => void;
}

/** Towards a month's end, what is due this week stands in the next one. */
function NothingMoreDue({ isFiltered, nextMonth, onPressNext }: NothingMoreDueProps) {
  return (
    <View className="mx-gutter mb-xs min-h-13 flex-row items-center justify-between gap-sm rounded-lg bg-background-primary px-default shadow-sm lg:mb-default">
      <QelText size="sm" className="shrink">
        {isFiltered ? 'With these filters, nothing more is due this month.' : 'Nothing more is due this month.'}
      </QelText>
      <LinkButton size="sm" onPress={onPressNext}>{`See ${nextMonth.toFormat('MMMM')}`}</LinkButton>
    </View>
  );
}

/** One month: its calendar, its totals, and its items by status. */
export function RecurringUpcoming({ handlers, onPressAddRecurring, disabled, firstDay }: Props) {
  const { showModal } = useNavigation();
  const [startDate, setStartDate] = useShownMonth(firstDay);
  const month = useRecurringMonth(startDate, disabled);
  const streams = useRecurringStreams({ skip: disabled });
  // The flag belongs to pulling down the list. The retry in the error view calls `month.refetch`
  // directly and goes past it.
  const [isRefreshing, refresh] = useLoading(month.refetch);
  // The debounced value lags in both directions, so the live one is checked too and ends the fade
  // at once. An answer after 100 ms never fades the old month; one after 900 ms fades it from
  // about 250 ms until it arrives.
  const isFaded = useDebounce(month.isOutdated, FADE_AFTER_MS) && month.isOutdated;

  // Keeps its identity as long as `showModal` does, which a memoised component such as `DateCell`
  // needs to skip a render.
  const openDay = useCallback((date: string) => showModal(RecurringDateModalRoute, { date }), [showModal]);

  // With its first answer in, the band of items to review doesn't push down what stands below it.
  if (!disabled && streams.isLoading) return <LoadingArea />;

  // No hook may be added from here on: the early return above would skip it in some renders, and
  // React needs the same hooks in each.
  const nextMonth = startDate.plus({ months: 1 });
  // `every` is true for an empty array, so without the length check a month with no items would
  // count as all done.
  const isAllDone = month.items.length > 0 && month.items.every(({ isCompleted }) => isCompleted);

  // The note that nothing more is due also requires that the answer isn't outdated. Otherwise, on
  // a return to the current month, the completed items of the month shown before could bring it up
  // too early.
  const header = (
    <>
      {!disabled && <ReviewBand count={streams.pendingStreamsCount} />}
      <CalendarGrid
        title={getMonthTitle(startDate)}
        startDate={startDate}
        setStartDate={setStartDate}
        items={month.items}
        onPressDay={openDay}
        disabled={disabled}
      />
      {month.summary && (
        <Dimmed disabled={isFaded}>
          <MonthSummary summary={month.summary} streams={streams} disabled={disabled} onAdd={onPressAddRecurring} />
        </Dimmed>
      )}
      {!disabled && isAllDone && !month.isOutdated && startDate.hasSame(DateTime.now(), 'month') && (
        <NothingMoreDue
          isFiltered={month.isFiltered}
          nextMonth={nextMonth}
          onPressNext={() => setStartDate(nextMonth)}
        />
      )}
    </>
  );

  const noItems = (
    <Dimmed disabled={disabled} className="mx-gutter mb-default items-center rounded-lg bg-background-primary p-2xl">
      <QelText color="secondary" className="max-w-[208px] text-center">
        {`There are no recurring items ${getMonthTitleWithPreposition(startDate)}.`}
      </QelText>
    </Dimmed>
  );

  // A failed request leaves no groups, so the failure must be told apart from a month that really
  // is empty. Loading comes first, since before the first answer there are no groups either and
  // `noItems` would be a false claim.
  function getEmptyView() {
    if (month.isLoading) return <LoadingArea isInList />;
    if (!month.hasFailed) return noItems;
    return <InlineError message={`We couldn't load ${getMonthTitle(startDate)}.`} onRetry={month.refetch} />;
  }

  return (
    <RecurringList
      handlers={handlers}
      groups={month.groups}
      isDimmed={isFaded || disabled}
      scrollEnabled={!disabled}
      header={header}
      footer={disabled || month.isLoading ? undefined : <AddRecurringButton onPress={onPressAddRecurring} />}
      empty={getEmptyView()}
      isRefreshing={isRefreshing}
      onRefresh={() => void refresh()}
    />
  );
}
