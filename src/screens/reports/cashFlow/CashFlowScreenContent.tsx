/*
 * Puts a graph of all periods above the amounts and the breakdown of the chosen one. Two requests
 * feed it: the graph's covers every period under the current filters, and the breakdown's is
 * limited to the start and end date of the view. Pressing a bar moves the view to that period,
 * which picks another row for the amounts and changes the breakdown's request. Pressing an amount
 * sets the type and scrolls down to the breakdown card.
 */
import { ERROR_MESSAGES } from '@common/copy/errors';
import { useMemo, useRef, useState, type ComponentRef } from 'react';
import { View, type ScrollView } from 'react-native';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { Card } from '@/components/kit/layout/Card';
import { Screen } from '@/components/kit/layout/Screen';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { useToday } from '@/lib/hooks/useToday';
import { NavBar } from '@/navigation/bars/NavBar';
import { NavButtonComponent } from '@/navigation/bars/NavButton';
import { makeLayoutComponent } from '@/navigation/layouts';
import { OnboardingToast } from '@/screens/accounts/shared/OnboardingToast';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { TEST_IDS } from '@common/constants/testIds';
import { DEFAULT_TIMEFRAME, TIMEFRAME_OPTIONS, TIMEFRAME_YEAR } from '@common/constants/timeframes';
import { REPORTS } from '@common/copy/reports';
import { Common_GetCashFlowTimeframeAggregatesDocument } from '@common/generated/graphql';
import { formatDateForTimeframe } from '@common/lib/dates';
import type { CashFlowType } from '../breakdown';
import { aggregatesDataAdapter, getEndOfTimeframe } from '../cashFlowTimeframes';
import { SpendingAmounts } from '../components/SpendingAmounts';
import { GRAPH_HEIGHT_PT, SpendingGraph } from '../components/SpendingGraph';
import type { ReportsFilterValues } from '../filters/reportsFilterValues';
import { ReportPage } from '../tabs/ReportPage';
import { useReport } from '../tabs/useReport';
import { useCashFlowBreakdownData } from '../useCashFlowBreakdownData';
import { useCashFlowView } from '../useCashFlowDetailFilters';
import { BreakdownCard } from './BreakdownCard';
import { useCashFlowFilters } from './useCashFlowFilters';
import { useScrollTo } from './useScrollTo';

/**
 * The segmented control takes `title` where the shared options have `label`. Built once, outside
 * the component, so the array stays the same between renders.
 */
const TIMEFRAMES = TIMEFRAME_OPTIONS.map(({ label, value }) => ({ title: label, value }));

interface Props {
  initialFilters?: Partial<ReportsFilterValues>;
}

/** The cash flow of all periods, and what the chosen one is made of. */
export function CashFlowScreenContent({ initialFilters }: Props) {
  // While samples are shown the filter button is hidden, and the toast appears unless privacy mode
  // is on.
  const [showsSamples] = useShowEmptyState();
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  const { filters, filterCount, openFilters } = useCashFlowFilters(initialFilters);
  const view = useCashFlowView({ initialTimeframe: DEFAULT_TIMEFRAME });
  // `startDate` is also the key of the chosen period: it marks the active bar and finds the row
  // for the amounts.
  const { timeframe, startDate, endDate } = view;
  // Held here and not in the card, since pressing an amount has to change it too.
  const [type, setType] = useState<CashFlowType>('expense');

  // The graph reaches to today, even before the period's first transaction.
  const today = useToday();
  // The timeframe is not part of the request, so going from months to years regroups the same
  // answer without a new one. The end date changes only with `today`.
  const graph = useReport(Common_GetCashFlowTimeframeAggregatesDocument, {
    filters: { ...filters, endDate: getEndOfTimeframe(TIMEFRAME_YEAR, today) },
  });
  // Undefined until there is an answer; the adapter is called with it all the same.
  const data = graph.answer?.data;
  // Periods that start after today stay only if they hold money. With today at 2026-05-10 and
  // monthly rows, May stays even when empty, June goes when empty, and June stays if it already
  // has an expense of 20.
  const timeframes = useMemo(
    () =>
      aggregatesDataAdapter(data, timeframe).filter(
        ({ startDate: start, income, expense }) => start <= today || income.amount !== 0 || expense.amount !== 0,
      ),
    [data, timeframe, today],
  );
  // Undefined when the chosen period has no row, for example before the first answer. The amounts
  // below are then undefined too, not zero.
  const active = timeframes.find((row) => row.startDate === startDate);
  // Uses the same filters as the graph, but only the dates of the chosen period.
  const breakdown = useCashFlowBreakdownData({ ...filters, startDate, endDate });

  const scrollView = useRef<ComponentRef<typeof ScrollView>>(null);
  // The ref goes on the view around the breakdown card, and the function scrolls `scrollView` to
  // wherever that view is measured to be.
  const [breakdownCard, scrollToBreakdown] = useScrollTo(scrollView);
  // Only the amounts use this. The card's own control calls `setType` directly, as the reader is
  // already there and needs no scrolling.
  function showBreakdown(chosen: CashFlowType) {
    setType(chosen);
    scrollToBreakdown();
  }

  // Memoized because a new component on each render would make React unmount the button and mount
  // it again. It is rebuilt when the badge count changes.
  const filterButton = useMemo(
    () => makeLayoutComponent(NavButtonComponent, { icon: 'filter', badgeCount: filterCount, onPress: openFilters }),
    [filterCount, openFilters],
  );

  // Starts both requests together and waits until both have ended. A failure of one does not
  // reject the promise; it shows through `hasFailed` instead.
  const refresh = () => Promise.allSettled([graph.refetch(), breakdown.refetch()]);

  // Without an answer there is a loading area. An answer that is no longer current stays in place
  // but faded, so the graph does not vanish while a new one loads.
  function renderGraph() {
    if (graph.isLoading) return <LoadingArea />;
    return (
      <SpendingGraph
        timeframes={timeframes}
        timeframe={timeframe}
        activeDate={startDate}
        onChangeDate={view.setDateRangeFromStartDate}
        style={!graph.isCurrent && { opacity: 0.35 }}
      />
    );
  }

  // A failed graph replaces the whole page, whereas a failed breakdown shows only inside its card
  // and leaves the graph usable.
  return (
    <Screen testID={TEST_IDS.SPENDING.SCREEN}>
      <NavBar title="Cash Flow" right={!showsSamples && { component: filterButton }} />
      {graph.hasFailed ? (
        <ErrorScreen screenError={{ description: ERROR_MESSAGES.CASH_FLOW, onRetry: refresh }} />
      ) : (
        <ReportPage scrollViewRef={scrollView} onRefresh={refresh}>
          <View className="px-gutter py-default">
            <SegmentedControl
              background="base"
              options={TIMEFRAMES}
              value={timeframe}
              onChange={view.handleTimeframeChange}
            />
          </View>
          <View className="justify-center" style={{ minHeight: GRAPH_HEIGHT_PT }}>
            {renderGraph()}
          </View>
          <View className="px-gutter pt-default">
            <Card largeTitleStyle title={formatDateForTimeframe(startDate, timeframe)}>
              <SpendingAmounts
                income={active?.income.amount}
                expense={active?.expense.amount}
                savings={active?.savings.amount}
                savingsRate={active?.savingsRate.amount}
                loading={!graph.isCurrent}
                onPressIncome={() => showBreakdown('income')}
                onPressExpense={() => showBreakdown('expense')}
              />
            </Card>
          </View>
          <View ref={breakdownCard} className="px-gutter pt-default">
            <BreakdownCard breakdown={breakdown} type={type} onChangeType={setType} />
          </View>
        </ReportPage>
      )}
      {showsSamples && !isPrivacyMode && <OnboardingToast title={REPORTS.EMPTY_STATE_TITLE} />}
    </Screen>
  );
}
