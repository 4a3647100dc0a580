/*
 * Ties benchmark names to tickers and picks at most one security for each name. A single table
 * sets the order of the names and the preference among their tickers, and the lookup from ticker
 * to name is derived from it.
 */
import type { Maybe } from '@common/lib/guards';
import type { BenchmarkOption } from '@common/lib/investments/filters';

export interface Benchmark {
  security: { id: string; ticker: string };
}

const BENCHMARK_SP_500 = 'S&P 500';
const BENCHMARK_NASDAQ = 'NASDAQ';
const BENCHMARK_US_STOCKS = 'US Stocks';
const BENCHMARK_US_BONDS = 'US Bonds';

export const SP_TICKER_NEW = '^GSPC';
const SP_TICKER = 'IVV';
const NASDAQ_TICKER = 'QQQ';
export const US_STOCK_TICKER_NEW = 'VTI';
const US_STOCK_TICKER = 'VTSAX';
export const US_BOND_MARKET_TICKER = 'AGG';

export const DEFAULT_SELECTED_BENCHMARK_TICKER = SP_TICKER_NEW;

/** Benchmarks in the order in which they are offered, each with its preferred ticker first. */
const BENCHMARK_NAME_TO_TICKERS = {
  [BENCHMARK_SP_500]: [SP_TICKER_NEW, SP_TICKER],
  [BENCHMARK_NASDAQ]: [NASDAQ_TICKER],
  [BENCHMARK_US_STOCKS]: [US_STOCK_TICKER_NEW, US_STOCK_TICKER],
  [BENCHMARK_US_BONDS]: [US_BOND_MARKET_TICKER],
};

/**
 * Turns the table round, so both '^GSPC' and 'IVV' lead to 'S&P 500'. A ticker must stand under
 * one name only, as a later entry would overwrite an earlier one.
 */
export const TICKER_TO_BENCHMARK_NAME: Partial<Record<string, string>> = Object.fromEntries(
  Object.entries(BENCHMARK_NAME_TO_TICKERS).flatMap(([name, tickers]) => tickers.map((ticker) => [ticker, name])),
);

export const getBenchmarkNameFromTicker = (ticker: Maybe<string>) => TICKER_TO_BENCHMARK_NAME[ticker ?? ''];

/** At most one benchmark for each name of the table, in its order. */
export function deduplicateBenchmarks<T extends Benchmark>(benchmarks: readonly T[]): T[] {
  const byTicker = new Map(benchmarks.map((benchmark) => [benchmark.security.ticker, benchmark]));
  // Finds the tickers present for a name, in order of preference, and keeps the first. Given both
  // IVV and ^GSPC, ^GSPC stays; given IVV alone, IVV does. Benchmarks whose ticker isn't in the
  // table are dropped.
  return Object.values(BENCHMARK_NAME_TO_TICKERS).flatMap((tickers) =>
    tickers.flatMap((ticker) => byTicker.get(ticker) ?? []).slice(0, 1),
  );
}

export const mapBenchmarkToOption = ({ security }: Benchmark): BenchmarkOption => ({
  value: security.id,
  label: getBenchmarkNameFromTicker(security.ticker) ?? '',
});

/**
 * Looks for this one ticker, so the result is undefined when a list has only IVV for the S&P 500.
 */
export const findDefaultBenchmark = <T extends Benchmark>(benchmarks: readonly T[]) =>
  benchmarks.find(({ security }) => security.ticker === DEFAULT_SELECTED_BENCHMARK_TICKER);
