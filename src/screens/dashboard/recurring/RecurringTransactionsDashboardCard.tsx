/*
 * Lists what is due from today to a chosen end date, with a description of the remaining sum as
 * its subtitle. usePeriod holds the two dates and builds the range menu; the dates are variables
 * of the query, so another range asks for other data. The header, the rows and the button of the
 * empty state open the recurring screen through one function. A row passes its own date, the other
 * two the date of the first item.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { RowsSkeleton } from '@/components/kit/feedback/RowsSkeleton';
import { ContextMenu } from '@/components/kit/overlays/ContextMenu';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { InsightsButton } from '@/screens/aiFeatures/InsightsButton';
import { getWidgetDescription } from '@/screens/recurring/amounts';
import { RecurringItem } from '@/screens/recurring/components/RecurringItem';
import { RecurringScreenRoute } from '@/screens/recurring/routes';
import { AppScreenSource, DashboardEventNames } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { Mobile_GetDashboardUpcomingRecurringTransactionItemsDocument } from '@common/generated/graphql';
import { getRecurringWidgetInsightsProps } from '@common/lib/dashboard/insightsPrompts';
import { getTodayISODate, parseISODate } from '@common/lib/dates';
import { pluralize } from '@common/lib/pluralize';
import { DATE_RANGE_OPTIONS } from '@common/lib/recurring/dateTexts';
import { getFrequencyLabel } from '@common/lib/recurring/frequencies';
import { sortItems } from '@common/lib/recurring/lists';
import { CardChoiceButton } from '../card/CardChoiceButton';
import { DashboardCard } from '../card/DashboardCard';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import type { DashboardWidgetProps } from '../widgetHelpers';

const WIDGET = DashboardWidgetName.RECURRING;
/**
 * The number of skeleton rows and also the most items shown. Further items are left out of the
 * card, but they still keep the empty text away.
 */
const ROW_COUNT = 4;
const RANGE_MENU_TITLE = 'Select date range';

/** From today to the end of the chosen range. Both stay as they are until another range is chosen. */
function usePeriod() {
  // Fixed on the first render. Read anew each time, it would change the query's variables at
  // midnight, under an open card.
  const [startDate] = useState(getTodayISODate);
  // Starts with the first option. The function form works out its date once, not on every render.
  const [endDate, setEndDate] = useState<string>(() => DATE_RANGE_OPTIONS[0].value());
  // The choice isn't stored but found again by its date. If two options give the same date, the
  // first counts as chosen. value() is worked out on each render, so once it gives another date
  // than the stored one, no option may match, and the fallbacks 'unknown' and '' take over.
  const chosen = DATE_RANGE_OPTIONS.find(({ value }) => value() === endDate);

  const actions = DATE_RANGE_OPTIONS.map((option) => ({
    title: option.label,
    state: option === chosen ? ('on' as const) : ('off' as const),
    onPress() {
      const [from, to] = [chosen?.label ?? 'unknown', option.label];
      // Choosing the ticked option again is no change of range, so it isn't tracked.
      if (from !== to) {
        track(DashboardEventNames.DashboardWidgetUpdated, { type: WIDGET, filter_name: 'date_range', from, to });
      }
      // Set even when the label stays the same, since value() may by now give another date than
      // the one stored.
      setEndDate(option.value());
    },
  }));
  // From 2027-01-01 to 2027-01-08 makes 7, which the menu's button shows as "7 days".
  const days = parseISODate(endDate).diff(parseISODate(startDate), 'days').days;
  return {
    startDate,
    endDate,
    length: pluralize('day', days, { inclusive: true }),
    label: chosen?.label.toLowerCase() ?? '',
    actions,
  };
}

/** What is due next, and how much is still to be paid until then. */
export function RecurringTransactionsDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const open = useOpenFromWidget(WIDGET);
  const { startDate, endDate, length, label, actions } = usePeriod();
  // Only items that aren't completed are asked for, with liabilities included. A new endDate
  // changes the variables, and with them the answer that belongs here.
  const query = useMockableQuery(Mobile_GetDashboardUpcomingRecurringTransactionItemsDocument, shouldUseMockData, {
    variables: { startDate, endDate, includeLiabilities: true, filters: { isCompleted: false } },
  });
  // The other cards don't wait for this one.
  useDashboardWidgetLifecycle(WIDGET, false);

  // Another range's sum must not stand over this one's rows.
  const isLoading = !query.isDataAvailable && !query.error;
  // There may be no data while loading or after an error. The empty object leaves both parts
  // undefined, so the list falls back to empty and the count to 0.
  const { recurringTransactionItems, recurringRemainingDue } = query.data ?? {};
  // The order matters twice: the first item gives the day that the header opens, and only the
  // first ROW_COUNT items are drawn. The memo depends on the answer's own list, because the
  // fallback array is a new one each time.
  const items = useMemo(() => sortItems(recurringTransactionItems ?? []), [recurringTransactionItems]);
  // Separate from the list, so the note can stand under the empty text as well: no items and a
  // count of 2 show both. At 0 there is no note.
  const unreviewedCount = recurringRemainingDue?.unreviewedCount ?? 0;
  // In a month's last days, what comes next is of the month after it.
  const openRecurring = (firstDay = items[0]?.date) => open(RecurringScreenRoute, { backButton: true, firstDay });

  return (
    <DashboardCard
      testID="dashboard-recurring"
      title="Recurring"
      subtitle={isLoading || query.error ? 'Upcoming' : getWidgetDescription(recurringRemainingDue?.amount)}
      pressLabel="See all that recurs"
      onPress={() => openRecurring()}
      headerAccessory={
        <InsightsButton
          {...getRecurringWidgetInsightsProps(startDate, endDate)}
          source={AppScreenSource.DashboardWidgetRecurring}
        />
      }
      button={
        <ContextMenu title={RANGE_MENU_TITLE} actions={actions}>
          <CardChoiceButton label={RANGE_MENU_TITLE} value={length} />
        </ContextMenu>
      }
      getData={() => query.refetch()}
      isLoading={isLoading}
      loadingView={<RowsSkeleton count={ROW_COUNT} rowHeight={RecurringItem.heightPx} />}
      widgetError={query.error && { message: ERROR_MESSAGES.RECURRING }}
      showEmptyState={shouldUseMockData}
    >
      {items.slice(0, ROW_COUNT).map(({ date, amount, stream }, index) => (
        <RecurringItem
          key={`${date}-${stream.id}`}
          name={stream.name}
          overrideSubtitle={`${stream.merchant ? 'Merchant' : 'Account'} • ${getFrequencyLabel(stream.frequency)}`}
          logoUrl={stream.logoUrl}
          amount={amount}
          date={date}
          hasCreditReportLiabilityAccount={!stream.merchant}
          hideTopBorder={index === 0}
          onPress={() => openRecurring(date)}
        />
      ))}
      {items.length === 0 && (
        <View className="grow items-center justify-center gap-sm p-xl">
          <QelText color="secondary" className="text-center">{`There are no more recurring items ${label}`}</QelText>
          <QelButton size="sm" onPress={() => openRecurring()}>
            View recurring
          </QelButton>
        </View>
      )}
      {unreviewedCount > 0 && (
        <QelText size="sm" color="secondary" className="px-default py-sm text-center">
          {`Not counted yet: ${pluralize('recurring item', unreviewedCount, { inclusive: true })} to review.`}
        </QelText>
      )}
    </DashboardCard>
  );
}
