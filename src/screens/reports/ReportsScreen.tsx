/*
 * Keeps one set of filters and shows it as cash flow, spending or income. The form values become
 * query input for today, which goes to the open tab, while a second hook holds the open tab, each
 * tab's view and the chosen saved report. The range menu and the saved reports both write to the
 * same filters, so a change holds for whichever tab is opened next. With sample data the bar has
 * no buttons and the range can't be changed.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { ListSelectScreenRoute } from '@/components/forms/routes';
import { Screen } from '@/components/kit/layout/Screen';
import { objToKey } from '@/lib/graphQl/objToKey';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { useToday } from '@/lib/hooks/useToday';
import { NavBar } from '@/navigation/bars/NavBar';
import { NavButtonComponent } from '@/navigation/bars/NavButton';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { OnboardingToast } from '@/screens/accounts/shared/OnboardingToast';
import { withDateRange } from '@common/lib/transactionFilters/dateRangePatch';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { TEST_IDS } from '@common/constants/testIds';
import { REPORTS } from '@common/copy/reports';
import type { TransactionFilterInput } from '@common/generated/graphql';
import { formatDateRange } from '@common/lib/dateRanges';
import { getDateRangeTitle } from '@common/lib/transactionFilters/dateRangeTitle';
import { convertFilterFormValuesToQueryInput } from '@common/lib/transactionFilters/queryInput';
import { CashFlowTab } from './cashFlowTab/CashFlowTab';
import { convertReportsFiltersToQueryInput, type ReportsFilterValues } from './filters/reportsFilterValues';
import { useReportsFilters } from './filters/useReportsFilters';
import { RangeMenu } from './RangeMenu';
import { areFiltersEquivalent } from './saved/areFiltersEquivalent';
import { getFiltersFromSavedReport } from './saved/savedReport';
import { useReportConfigurations } from './saved/useReportConfigurations';
import { useReportsView } from './saved/useReportsView';
import { IncomeTab } from './tabs/IncomeTab';
import { ReportsSegmentedControl } from './tabs/ReportsSegmentedControl';
import { SpendingTab } from './tabs/SpendingTab';

type Props = { initialFilters?: Partial<ReportsFilterValues> };

/** Cash flow, spending and income of one range and filter. */
export function ReportsScreen({ initialFilters }: Props) {
  const { showModal } = useNavigation();
  const [showsSamples] = useShowEmptyState();
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  const { filters, filterCount, openFilters, clearFilters, setFilters } = useReportsFilters(initialFilters);
  // `views` has a state for each tab, and each tab's callback below passes its own name, so a
  // change in one leaves the others' settings out of it.
  const { tab, setTab, views, changeView, savedReportId, showSavedReport } = useReportsView(filters);
  const { reportConfigurations } = useReportConfigurations();

  // By content: "Last 12 months" means other days tomorrow.
  const queryKey = objToKey(convertReportsFiltersToQueryInput(filters, useToday()));
  // Parsed back from the key, so that the tabs get the same object for as long as its content is
  // the same, even if `filters` is a new object on a later render.
  const queryFilters = useMemo(() => JSON.parse(queryKey) as TransactionFilterInput, [queryKey]);

  // Undefined if no saved report is chosen, or if the list doesn't hold its id, for example before
  // it has loaded. The title then falls back to the range's.
  const openReport = reportConfigurations.find(({ id }) => id === savedReportId);
  // The id alone isn't enough: after an edit of the filters the report's name would stand above
  // figures that it doesn't describe.
  const isUnchanged =
    openReport && areFiltersEquivalent(convertFilterFormValuesToQueryInput(filters), openReport.transactionFilterSet);
  const savedReportName = isUnchanged ? openReport.displayName : undefined;
  // The saved report's name goes first. A range's title can be the dates themselves, in which case
  // the menu below gets no `dates`, so they don't appear twice.
  const title = savedReportName ?? getDateRangeTitle(filters);
  // Taken from the query's input and not from the form, so these are the days that the report asks
  // for.
  const dates = formatDateRange(queryFilters.startDate, queryFilters.endDate);

  // The list marks a report only while its filters are unchanged, by the same test that decides on
  // the title.
  const chooseSavedReport = () =>
    showModal(ListSelectScreenRoute, {
      title: 'Saved reports',
      options: reportConfigurations.map(({ id, displayName }) => ({ value: id, title: displayName })),
      selected: openReport && isUnchanged ? [{ value: openReport.id }] : [],
      allowMultiple: false,
      onChangeSelected([chosen]) {
        const report = reportConfigurations.find(({ id }) => id === chosen?.value);
        // An empty selection leaves `chosen` undefined, which matches no report, so the filters
        // stay as they are.
        if (!report) return;
        // Converted once and given to both calls, so that the view and the filters start from the
        // same values.
        const savedFilters = getFiltersFromSavedReport(report);
        showSavedReport(report, savedFilters);
        setFilters(savedFilters);
      },
    });

  // Memoized because each call makes a component for the bar. It is made anew only when the
  // badge's count or the press handler changes.
  const filterButton = useMemo(
    () => makeLayoutComponent(NavButtonComponent, { icon: 'filter', badgeCount: filterCount, onPress: openFilters }),
    [filterCount, openFilters],
  );

  // What the three tabs have in common. Without any filter to clear, `clearFilters` is undefined,
  // so a tab can tell from its absence that there is nothing to offer.
  const tabProps = {
    filters: queryFilters,
    savedReportName,
    clearFilters: filterCount > 0 ? clearFilters : undefined,
  };

  // Only the open tab is mounted, and a switch unmounts the one before. What should outlast the
  // switch has to live in `views`, not in a tab's own state.
  return (
    <Screen testID={TEST_IDS.SPENDING.SCREEN}>
      <NavBar
        title="Reports"
        right={
          showsSamples
            ? []
            : [
                // First, since it comes later: the filter must not move away under a finger.
                reportConfigurations.length > 0 && {
                  icon: 'bookmark',
                  accessibilityLabel: 'Saved reports',
                  onPress: chooseSavedReport,
                },
                { component: filterButton },
              ]
        }
      />
      <ReportsSegmentedControl activeTab={tab} onTabChange={setTab} />
      <View className="px-gutter py-2xs" style={PAGE_COLUMN}>
        <RangeMenu
          title={title}
          dates={dates === title ? undefined : dates}
          range={filters}
          onChange={(range) => setFilters(withDateRange(filters, range))}
          openFilters={openFilters}
          disabled={showsSamples}
        />
      </View>
      {tab === 'cashFlow' && (
        <CashFlowTab
          {...tabProps}
          viewState={views.cashFlow}
          onChangeViewState={(changes) => changeView('cashFlow', changes)}
        />
      )}
      {tab === 'spending' && (
        <SpendingTab
          {...tabProps}
          viewState={views.spending}
          onChangeViewState={(changes) => changeView('spending', changes)}
        />
      )}
      {tab === 'income' && (
        <IncomeTab
          {...tabProps}
          viewState={views.income}
          onChangeViewState={(changes) => changeView('income', changes)}
        />
      )}
      {showsSamples && !isPrivacyMode && <OnboardingToast title={REPORTS.EMPTY_STATE_TITLE} />}
    </Screen>
  );
}
