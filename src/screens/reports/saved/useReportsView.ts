/*
 * Keeps the open tab and each tab's view in screen state, along with the date range for which the
 * sizes of bars were last stored. While the filters' range matches that one, the stored views are
 * returned; otherwise the sizes are derived anew, without being stored. The next change to a view
 * stores them with the new range.
 */
import { pick } from 'es-toolkit';
import { useMemo } from 'react';
import { objToKey } from '@/lib/graphQl/objToKey';
import { createScreenState } from '@/navigation/createScreenState';
import { DATE_RANGE_KEYS } from '@common/lib/transactionFilters/formValues';
import { convertReportsFiltersToQueryInput, type ReportsFilterValues } from '../filters/reportsFilterValues';
import {
  getCashFlowViewStateFromSavedReport,
  getDisplayViewStateFromSavedReport,
  getTabFromSavedReport,
  type ReportConfiguration,
} from './savedReport';
import {
  computeAutoTimeframe,
  DEFAULT_CASH_FLOW_VIEW_STATE,
  DEFAULT_DISPLAY_VIEW_STATE,
  type CashFlowViewState,
  type DisplayViewState,
  type ReportTab,
} from './viewState';

interface TabViews {
  cashFlow: CashFlowViewState;
  spending: DisplayViewState;
  income: DisplayViewState;
}

interface ReportsView {
  tab: ReportTab;
  views: TabViews;
  /** The range for which the bars' sizes were chosen. */
  range?: string;
  savedReportId?: string;
}

const DEFAULT_VIEWS: TabViews = {
  cashFlow: DEFAULT_CASH_FLOW_VIEW_STATE,
  spending: DEFAULT_DISPLAY_VIEW_STATE,
  income: DEFAULT_DISPLAY_VIEW_STATE,
};

/**
 * Only the date keys go in, so a change to other filters doesn't reset the bars.
 */
const getRangeKey = (filters: ReportsFilterValues) => objToKey(pick(filters, DATE_RANGE_KEYS));

/** The views with bars of the size that suits the filters' range. */
function withAutoTimeframe({ cashFlow, spending, income }: TabViews, filters: ReportsFilterValues): TabViews {
  const { startDate, endDate } = convertReportsFiltersToQueryInput(filters);
  const timeframe = computeAutoTimeframe(startDate, endDate);
  return {
    cashFlow: { ...cashFlow, timeframe },
    spending: { ...spending, timeframe },
    income: { ...income, timeframe },
  };
}

const useView = createScreenState<ReportsView>();

/** The open tab and how each tab draws its report. Bars keep their size until the range changes. */
export function useReportsView(filters: ReportsFilterValues) {
  // There is no `range` at first, so the sizes start out derived from the filters.
  const [state, setState] = useView(() => ({ tab: 'cashFlow', views: DEFAULT_VIEWS }));
  const range = getRangeKey(filters);
  const views = useMemo(
    () => (state.range === range ? state.views : withAutoTimeframe(state.views, filters)),
    [state, range, filters],
  );

  return {
    tab: state.tab,
    savedReportId: state.savedReportId,
    views,
    // Leaves `range` as it was, so switching tabs doesn't fix derived sizes in place.
    setTab: (tab: ReportTab) => setState({ ...state, tab }),
    // Stores `range` with the views, so that a chosen size holds until the range changes. It
    // spreads `views`, not `state.views`, or the other tabs would be stored under the new range
    // with sizes meant for the old one.
    changeView: <Tab extends ReportTab>(tab: Tab, changes: Partial<TabViews[Tab]>) =>
      setState({ ...state, range, views: { ...views, [tab]: { ...views[tab], ...changes } } }),
    /** Its own size of bars wins over the one that suits its range. */
    showSavedReport(report: ReportConfiguration, savedFilters: ReportsFilterValues) {
      const tab = getTabFromSavedReport(report);
      const view =
        tab === 'cashFlow' ? getCashFlowViewStateFromSavedReport(report) : getDisplayViewStateFromSavedReport(report);
      // The screen's filters have to become `savedFilters` as well: if their range differs from
      // the one stored here, the sizes are derived again and replace the report's own.
      setState({
        tab,
        savedReportId: report.id,
        range: getRangeKey(savedFilters),
        views: { ...withAutoTimeframe(views, savedFilters), [tab]: view },
      });
    },
  };
}
