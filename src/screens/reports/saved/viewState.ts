import { DEFAULT_TIMEFRAME } from '@common/constants/timeframes';
import { ReportsGroupByEntity, Timeframe } from '@common/generated/graphql';
import { parseISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';

export type ReportTab = 'cashFlow' | 'spending' | 'income';
export type ReportTimeframe = Timeframe;

/** Bars over time, or the Sankey diagram. */
export type CashFlowChartMode = 'changes' | 'flow';
/** The Sankey's levels; with "both", categories stand inside their groups. */
export type CashFlowGroupMode = 'both' | 'group' | 'category';
/** What the lists under the bars are broken down by. */
export type CashFlowGroupKey = 'category' | 'group' | 'merchant';

export interface CashFlowViewState {
  chartMode: CashFlowChartMode;
  groupMode: CashFlowGroupMode;
  timeframe: ReportTimeframe;
  groupKey: CashFlowGroupKey;
}

export type DisplayChartMode = 'pie' | 'bar';

/** The view of the spending tab, and of the income tab. */
export interface DisplayViewState {
  chartMode: DisplayChartMode;
  /** A position in `DISPLAY_OPTIONS`. */
  displayIndex: number;
  timeframe: ReportTimeframe;
}

export const DEFAULT_CASH_FLOW_VIEW_STATE: CashFlowViewState = {
  chartMode: 'changes',
  groupMode: 'both',
  timeframe: DEFAULT_TIMEFRAME,
  groupKey: 'category',
};

export const DEFAULT_DISPLAY_VIEW_STATE: DisplayViewState = {
  chartMode: 'pie',
  displayIndex: 0,
  timeframe: DEFAULT_TIMEFRAME,
};

export const CASH_FLOW_TIMEFRAME_OPTIONS = [
  { value: Timeframe.DAY, label: 'Daily' },
  { value: Timeframe.WEEK, label: 'Weekly' },
  { value: Timeframe.MONTH, label: 'Monthly' },
  { value: Timeframe.QUARTER, label: 'Quarterly' },
  { value: Timeframe.YEAR, label: 'Yearly' },
];

/** The groupings of the spending and income tabs. Views name one by its position, so the order is fixed. */
export const DISPLAY_OPTIONS = [
  { label: 'Category', groupBy: ReportsGroupByEntity.CATEGORY },
  { label: 'Merchant', groupBy: ReportsGroupByEntity.MERCHANT },
  { label: 'Group', groupBy: ReportsGroupByEntity.CATEGORY_GROUP },
  { label: 'Fixed / Flexible', groupBy: ReportsGroupByEntity.BUDGET_VARIABILITY },
  { label: 'Business', groupBy: ReportsGroupByEntity.BUSINESS_ENTITY },
];

/** The size of bars that suits a range. */
export function computeAutoTimeframe(startDate: Maybe<string>, endDate: Maybe<string>): ReportTimeframe {
  const [start, end] = [parseISODate(startDate ?? ''), parseISODate(endDate ?? '')];
  if (!start.isValid || !end.isValid) return Timeframe.MONTH;
  if (end.diff(start, 'days').days < 30) return Timeframe.DAY;
  const { months } = end.diff(start, 'months');
  if (months < 3) return Timeframe.WEEK;
  return months < 24 ? Timeframe.MONTH : Timeframe.YEAR;
}
