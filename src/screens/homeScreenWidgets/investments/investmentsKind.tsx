/*
 * Defines the investments widget by joining its settings, data fetching, drawing and link. The
 * chosen benchmark is used twice: to pick the figures and to tell the drawing which benchmark they
 * belong to.
 */
import { defineDataWidget } from '../dataWidget';
import { INVESTMENTS_WIDGET_CLICK_ACTIONS, InvestmentsWidget } from './InvestmentsWidget';
import {
  calculateWidgetTimeframe,
  DEFAULT_INVESTMENTS_WIDGET_DATA,
  ERROR_INVESTMENTS_WIDGET_DATA,
  fetchInvestmentsData,
  WIDGET_DEFAULT_BENCHMARK_TICKER,
  type InvestmentsWidgetData,
} from './investmentsData';

export const investmentsWidget = defineDataWidget<InvestmentsWidgetData>({
  kind: 'Investments',
  names: ['Investments'],
  choice: 'benchmark',
  initialSettings: { benchmark: WIDGET_DEFAULT_BENCHMARK_TICKER },
  placeholderData: [ERROR_INVESTMENTS_WIDGET_DATA, DEFAULT_INVESTMENTS_WIDGET_DATA],
  // The dates are computed inside the callback, so each fetch covers the 30 days up to that
  // moment.
  fetchData: ({ benchmark }) => fetchInvestmentsData({ ...calculateWidgetTimeframe(), benchmark }),
  draw: ({ data, settings: { benchmark = WIDGET_DEFAULT_BENCHMARK_TICKER }, ...props }) => (
    <InvestmentsWidget {...props} {...data} benchmark={benchmark} />
  ),
  // Any other click action yields no link.
  getLink: ({ clickAction }) =>
    clickAction === INVESTMENTS_WIDGET_CLICK_ACTIONS.OPEN_INVESTMENTS ? '/investments' : undefined,
});
