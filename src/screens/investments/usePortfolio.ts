/*
 * Gathers the portfolio data from four queries: the accounts, the benchmarks on offer, the history
 * of the chosen securities and the portfolio itself. The accounts decide whether the last two are
 * answered with mock data. The investment filters are read for the query inputs and also written:
 * one effect stores a default benchmark, another drops accounts that are gone. The results are
 * merged into one object with a single loading flag and a single refetch.
 */
import { useEffect, useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { getForceEmptyState } from '@/state/employee/selectors';
import { useSelector } from '@/state/hooks';
import {
  getInvestmentFiltersForHistoricalPerformanceInput,
  getInvestmentFiltersForPortfolioInput,
} from '@/state/investments/selectors';
import {
  Mobile_GetInvestmentsPortfolioDocument,
  Mobile_GetPortfolioBenchmarksDocument,
  Mobile_GetSecuritiesHistoricalPerformanceDocument,
} from '@common/generated/graphql';
import { DATE_RANGE_SHORTCUTS, getDateRangeForShortcut } from '@common/lib/investments/filters';
import { GET_INVESTMENTS_ACCOUNTS } from './documents';
import { useInvestmentsFilters } from './filters/useInvestmentsFilters';
import { INVESTMENT_ACCOUNT_FILTERS } from './investmentAccounts';
import { deduplicateBenchmarks, findDefaultBenchmark, mapBenchmarkToOption } from './benchmarks';

/** The benchmarks on offer. Until the household has chosen one, or none, the default is stored as its choice. */
function useBenchmarks() {
  const { activeFilters, partialUpdateFilters } = useInvestmentsFilters();
  const { data, refetch } = useQuery(Mobile_GetPortfolioBenchmarksDocument);
  // Memoised because a new array on each render would run the effect below each time.
  const benchmarks = useMemo(() => deduplicateBenchmarks(data?.portfolio.performance.benchmarks ?? []), [data]);

  // Strictly undefined: null counts as a decision for no benchmark, and a looser check would bring
  // the default back after it was cleared.
  const isUndecided = activeFilters.selectedBenchmark === undefined;
  useEffect(() => {
    // If no default is found, nothing is stored, and the effect tries again when the list changes.
    const benchmark = isUndecided && findDefaultBenchmark(benchmarks);
    if (benchmark) partialUpdateFilters({ selectedBenchmark: mapBenchmarkToOption(benchmark) });
  }, [isUndecided, benchmarks, partialUpdateFilters]);

  return { benchmarks, refetch };
}

function useBenchmarkHistory(useMock: boolean) {
  const input = useSelector(getInvestmentFiltersForHistoricalPerformanceInput);
  // Without a chosen security there is nothing to compare with, so no request is made.
  const skip = input.securityIds.length === 0;
  const { data, isDataAvailable, isNetworkRequestInFlight, refetch } = useMockableQuery(
    Mobile_GetSecuritiesHistoricalPerformanceDocument,
    useMock,
    { variables: { input }, skip },
  );
  return {
    // The answer for an earlier range would be paired with the wrong days.
    chart: isDataAvailable && !skip ? data?.securityHistoricalPerformance[0]?.historicalChart : undefined,
    isLoading: isNetworkRequestInFlight && !isDataAvailable,
    // When skipped, this returns undefined, which the combined refetch below counts as done.
    refetch: () => (skip ? undefined : refetch()),
  };
}

/** Takes out of the filter what is no part of the portfolio any more, as after an account was closed or deleted. */
function useForgetOtherAccounts(accounts?: readonly { id: string }[]) {
  const { activeFilters, partialUpdateFilters } = useInvestmentsFilters();
  const chosen = activeFilters.accounts ?? [];
  // With a and b chosen and accounts a and c in the portfolio, only a is left. While the accounts
  // are unknown the choice stays as it is, or loading would wipe the filter.
  const left = accounts ? chosen.filter(({ value }) => accounts.some(({ id }) => id === value)) : chosen;
  // Has no dependency list, as the filtered array is new on each render. The length check ends the
  // cycle: once the shorter list is stored, both lengths are equal and nothing more is written.
  useEffect(() => {
    if (left.length < chosen.length) partialUpdateFilters({ accounts: left });
  });
}

/** What the Investments screen draws above its holdings. A household without any gets sample data. */
export function usePortfolio() {
  const accountsQuery = useQuery(GET_INVESTMENTS_ACCOUNTS, { variables: { filters: INVESTMENT_ACCOUNT_FILTERS } });
  // A deactivated account counts neither for emptiness nor as a valid choice in the filter.
  const accounts = accountsQuery.data?.accounts.filter(({ deactivatedAt }) => !deactivatedAt);
  useForgetOtherAccounts(accounts);
  const isForcedEmpty = useSelector(getForceEmptyState);
  // A count of 0 or null means no holdings, and a household without accounts is empty too, since
  // every() is true for an empty list. Until the accounts are loaded this is false, unless
  // emptiness is forced.
  const isEmpty = isForcedEmpty || (accounts?.every(({ holdingsCount }) => !holdingsCount) ?? false);

  const offer = useBenchmarks();
  const benchmarkHistory = useBenchmarkHistory(isEmpty);
  const portfolioQuery = useMockableQuery(Mobile_GetInvestmentsPortfolioDocument, isEmpty, {
    variables: {
      portfolioInput: useSelector(getInvestmentFiltersForPortfolioInput),
      batchedPerformanceInput: DATE_RANGE_SHORTCUTS.map(getDateRangeForShortcut),
    },
  });
  const { data, error, isDataAvailable, isNetworkRequestInFlight } = portfolioQuery;

  // Loading and failure are reported only while there is no data, so a refetch in the background
  // doesn't replace what is already drawn.
  return {
    isEmpty,
    accounts,
    benchmarks: offer.benchmarks,
    portfolio: data?.portfolio,
    benchmarkChart: benchmarkHistory.chart,
    isLoading: benchmarkHistory.isLoading || (isNetworkRequestInFlight && !isDataAvailable),
    hasFailed: !!error && !isDataAvailable,
    // The async wrapper turns even a synchronous throw into a rejection, and allSettled waits for
    // all four, so one failed query neither stops the others nor rejects the whole.
    refetch: () =>
      Promise.allSettled(
        [accountsQuery, offer, benchmarkHistory, portfolioQuery].map(async (query) => query.refetch()),
      ),
  };
}
