/*
 * Fetches the portfolio's and one benchmark's changes and reduces them to four percentages. The
 * date range and the chosen ticker go into the fetch, but only the dates reach the query; the
 * ticker is applied afterwards, when the answer is processed. Figures that are absent become 0, so
 * the widget gets a number in every field.
 */
import { DateTime } from 'luxon';
import {
  DEFAULT_SELECTED_BENCHMARK_TICKER as WIDGET_DEFAULT_BENCHMARK_TICKER,
  SP_TICKER_NEW,
  US_BOND_MARKET_TICKER,
  US_STOCK_TICKER_NEW,
} from '@/screens/investments/benchmarks';
import {
  Mobile_GetInvestmentsWidgetDataDocument,
  type Mobile_GetInvestmentsWidgetDataQuery as WidgetQuery,
} from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { fetchWidgetData } from '../fetchWidgetData';

export { WIDGET_DEFAULT_BENCHMARK_TICKER };

export const INVESTMENTS_WIDGET_BENCHMARKS = [SP_TICKER_NEW, US_STOCK_TICKER_NEW, US_BOND_MARKET_TICKER];

/** All in percent. */
export type InvestmentsWidgetData = {
  portfolioTodayChange: number;
  portfolio30DayChange: number;
  benchmarkTodayChange: number;
  benchmark30DayChange: number;
};

export const DEFAULT_INVESTMENTS_WIDGET_DATA: InvestmentsWidgetData = {
  portfolioTodayChange: 0,
  portfolio30DayChange: 0,
  benchmarkTodayChange: 0,
  benchmark30DayChange: 0,
};
/**
 * Equal in value to the default data but a separate object, so the two can still be told apart by
 * identity.
 */
export const ERROR_INVESTMENTS_WIDGET_DATA: InvestmentsWidgetData = { ...DEFAULT_INVESTMENTS_WIDGET_DATA };

/**
 * The range ends today and starts 30 days earlier: on 31 March it starts on 1 March. It must be
 * worked out anew for each fetch, or it would stand still.
 */
export function calculateWidgetTimeframe() {
  const today = DateTime.now();
  return { startDate: toISODate(today.minus({ days: 30 })), endDate: toISODate(today) };
}

type WithTicker = { security: { ticker?: Maybe<string> } };

const findTicker = <Benchmark extends WithTicker>(benchmarks: readonly Benchmark[], ticker: Maybe<string>) =>
  benchmarks.find(({ security }) => security.ticker === ticker);

/** The chosen benchmark, and no other; without a choice the default one, or else the first. */
export const getBenchmark = <Benchmark extends WithTicker>(benchmarks: readonly Benchmark[], ticker?: string) =>
  ticker ? findTicker(benchmarks, ticker) : (findTicker(benchmarks, WIDGET_DEFAULT_BENCHMARK_TICKER) ?? benchmarks[0]);

/**
 * The chart's last point holds the return over the whole period, so 0 then 20 gives 20. A missing
 * chart, an empty one or a point without a value gives 0.
 */
const getReturn = (chart: Maybe<readonly { returnPercent?: Maybe<number> }[]>) => chart?.at(-1)?.returnPercent ?? 0;

export function processInvestmentsData({ allTime, last30Days }: WidgetQuery, ticker?: string): InvestmentsWidgetData {
  const benchmark = getBenchmark(allTime.performance.benchmarks, ticker);
  // Looked up by the ticker already settled on, without the fallbacks of getBenchmark, so both
  // benchmark figures belong to the same security. If the 30-day list lacks it, that figure is 0.
  const benchmark30Days = benchmark && findTicker(last30Days.performance.benchmarks, benchmark.security.ticker);
  return {
    portfolioTodayChange: allTime.performance.oneDayChangePercent ?? 0,
    portfolio30DayChange: getReturn(last30Days.performance.historicalChart),
    benchmarkTodayChange: benchmark?.security.oneDayChangePercent ?? 0,
    benchmark30DayChange: getReturn(benchmark30Days?.historicalChart),
  };
}

export const fetchInvestmentsData = ({
  benchmark,
  ...variables
}: ReturnType<typeof calculateWidgetTimeframe> & { benchmark?: string }) =>
  fetchWidgetData({
    query: Mobile_GetInvestmentsWidgetDataDocument,
    variables,
    errorData: ERROR_INVESTMENTS_WIDGET_DATA,
    defaultData: DEFAULT_INVESTMENTS_WIDGET_DATA,
    // The choice is applied here because the query's variables don't include it.
    processData: (data) => processInvestmentsData(data, benchmark),
  });
