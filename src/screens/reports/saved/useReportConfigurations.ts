/*
 * Loads the saved reports and hands `refetch` to `useReloadOn` under the 'reports' key.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GET_REPORT_CONFIGURATIONS } from '../documents';
import type { ReportConfiguration } from './savedReport';

/**
 * One shared array, so the list keeps its identity across renders without data.
 */
const NONE: ReportConfiguration[] = [];

/** The household's saved reports. */
export function useReportConfigurations() {
  const { data, isLoadingInitialData, isNetworkRequestInFlight, refetch } = useQuery(GET_REPORT_CONFIGURATIONS);
  useReloadOn(['reports'], refetch);
  return {
    reportConfigurations: data?.reportConfigurations ?? NONE,
    isLoadingInitialData,
    isNetworkRequestInFlight,
    refetch,
  };
}
