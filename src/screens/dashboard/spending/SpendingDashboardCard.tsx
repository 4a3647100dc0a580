/*
 * Draws the card that compares the spending of a current period with an earlier one. The chosen
 * range gives two periods, each period is queried by itself, and the two lists of days are merged
 * into one series that feeds both the title and the graph. Choosing another range changes the
 * periods and with them the variables of both queries. The card counts as loading or failed as
 * soon as one of the two does.
 */
import { View } from 'react-native';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { track } from '@/lib/analytics/analytics';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { createScreenState } from '@/navigation/createScreenState';
import { CashFlowScreenRoute } from '@/screens/reports/routes';
import { AppScreenSource, DashboardEventNames } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { getSpendingInsightsPrompt } from '@common/lib/dashboard/insightsPrompts';
import { CardChoiceButton } from '../card/CardChoiceButton';
import { DashboardCard } from '../card/DashboardCard';
import { DashboardInsightsButton } from '../card/DashboardInsightsButton';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import type { DashboardWidgetProps } from '../widgetHelpers';
import { FIRST_RANGE, SPENDING_BY_DAY_QUERY } from './askForSpending';
import { findLatestDay, mergeSpending } from './runningTotals';
import { GRAPH_HEIGHT_PT, SpendingDashboardGraph } from './SpendingDashboardGraph';
import { CashFlowTimeRange, getComparedPeriods, TIME_RANGE_LABELS, type Period } from './timeRanges';

const WIDGET = DashboardWidgetName.CASH_FLOW;
const CHOICE_TITLE = 'Compare spending';

/**
 * Built once from the labels, so a range added to the enum shows up here by itself. The second
 * legend is put in lower case because it stands in the middle of the title.
 */
const RANGE_OPTIONS = Object.values(CashFlowTimeRange).map((value) => {
  const { currentPeriodLegend, previousPeriodLegend } = TIME_RANGE_LABELS[value];
  return { value, title: `${currentPeriodLegend} vs. ${previousPeriodLegend.toLowerCase()}` };
});

const useChosenRange = createScreenState<CashFlowTimeRange>();

/** The card keeps its range to itself, because the dashboard's configuration is shared by all members. */
function useTimeRange() {
  const [range, setRange] = useChosenRange(() => FIRST_RANGE);
  // Picking the range that is already set does nothing, so no change from a range to itself gets
  // tracked.
  const showChoice = useShowSingleChoice<(typeof RANGE_OPTIONS)[number]>(({ value }) => {
    if (value === range) return;
    track(DashboardEventNames.DashboardWidgetUpdated, {
      type: WIDGET,
      filter_name: 'timeframe',
      from: range,
      to: value,
    });
    setRange(value);
  });
  // The menu and the queries read the same value, so the marked option is the one on display.
  return {
    range,
    chooseRange: () => showChoice({ title: CHOICE_TITLE, options: RANGE_OPTIONS, value: range, modal: true }),
  };
}

/** Each day of a period that has transactions, with its expenses. */
function useDailyExpenses(period: Period, shouldUseMockData: boolean) {
  // The whole period goes in as the filters, so the current and the previous period are two
  // separate requests.
  const query = useMockableQuery(SPENDING_BY_DAY_QUERY, shouldUseMockData, { variables: { filters: period } });
  // Another period's days must not stand under the new heading.
  const isLoading = query.isLoadingInitialData || (!query.isDataAvailable && query.isNetworkRequestInFlight);
  // The spread comes first, so that the stricter loading flag worked out above replaces any of the
  // same name from the query.
  return { ...query, days: query.data?.byDay, isLoading };
}

/**
 * The block is as high as the graph it stands in for, which keeps the card from jumping when the
 * data arrives.
 */
function GraphSkeleton() {
  return (
    <View role="progressbar" aria-label="Loading" className="gap-xs p-default pt-0">
      <QelSkeleton className="rounded-md" style={{ height: GRAPH_HEIGHT_PT }} />
      <QelSkeleton.Text className="h-4 w-36 self-center" />
    </View>
  );
}

export function SpendingDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const open = useOpenFromWidget(WIDGET);
  const { range, chooseRange } = useTimeRange();
  // Both periods come from the one range, so they can't get out of step with each other.
  const periods = getComparedPeriods(range);
  const current = useDailyExpenses(periods.current, shouldUseMockData);
  const previous = useDailyExpenses(periods.previous, shouldUseMockData);
  const isLoading = current.isLoading || previous.isLoading;
  // Unlike the savings goals card, which passes false, this one reports its real loading state.
  const lifecycle = useDashboardWidgetLifecycle(WIDGET, isLoading);

  // One failed query is enough, since half a comparison would mislead.
  const hasFailed = Boolean(current.error ?? previous.error);
  // Missing days become empty lists, so the merge also runs during loading and after an error; the
  // title and the card's state keep that result from passing for real figures.
  const mergedData = mergeSpending({
    current: current.days ?? [],
    previous: previous.days ?? [],
    periods,
    isAverage: range === CashFlowTimeRange.ThisMonthVersusAverageMonth,
  });
  // Takes the balance of the last day that has one and skips later days without: 10, 25 and
  // undefined give 25. With no balance at all it is zero.
  const spent = mergedData.findLast(({ balance }) => balance !== undefined)?.balance ?? 0;
  const { currentPeriodLegend, previousPeriodLegend, comparison } = TIME_RANGE_LABELS[range];

  // The amount appears in the title only once both periods are there, so a zero from empty lists
  // is not shown as spending. For the cash flow screen the end date is written after the spread,
  // so the latest day found in the data wins over the period's own end. Refreshing waits for both
  // queries.
  return (
    <DashboardCard
      {...lifecycle}
      testID="dashboard-spending"
      title={isLoading || hasFailed ? 'Spending' : `${formatCurrencyNoCents(spent)} spent`}
      subtitle={currentPeriodLegend}
      pressLabel="See your cash flow"
      showHeaderBorder={false}
      headerAccessory={
        <DashboardInsightsButton
          content={getSpendingInsightsPrompt(comparison)}
          source={AppScreenSource.DashboardWidgetSpending}
          widgetState={{ time_range: range }}
        />
      }
      button={<CardChoiceButton label={CHOICE_TITLE} value={previousPeriodLegend} onPress={chooseRange} />}
      onPress={() =>
        open(CashFlowScreenRoute, {
          backButton: true,
          // What the title counts.
          initialFilters: { dateRangeShortcut: null, ...periods.current, endDate: findLatestDay(current.days ?? []) },
        })
      }
      getData={() => Promise.all([current.refetch(), previous.refetch()])}
      isLoading={isLoading}
      loadingView={<GraphSkeleton />}
      widgetError={hasFailed ? { message: ERROR_MESSAGES.SPENDING } : undefined}
      showEmptyState={shouldUseMockData}
    >
      <View className="pb-default">
        <SpendingDashboardGraph mergedData={mergedData} selectedTimeRange={range} />
      </View>
    </DashboardCard>
  );
}
