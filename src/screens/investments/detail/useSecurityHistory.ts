import { Mobile_GetSecuritiesHistoricalChartDocument } from '@common/generated/graphql';
import { useQuery } from '@/lib/graphQl/useQuery';

/** The chart of the first of `securityIds`. Never that of an earlier input, which would cover other days. */
export function useSecurityHistory(input: { securityIds: string[]; startDate: string; endDate: string }) {
  const skip = input.securityIds.length === 0;
  const { data, isDataAvailable, isNetworkRequestInFlight } = useQuery(Mobile_GetSecuritiesHistoricalChartDocument, {
    variables: { input },
    fetchPolicy: 'no-cache',
    skip,
  });
  return {
    chart: isDataAvailable && !skip ? data?.securityHistoricalPerformance[0]?.historicalChart : undefined,
    isLoading: isNetworkRequestInFlight && !isDataAvailable,
  };
}
