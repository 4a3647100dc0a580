/*
 * Ties each investments event to a function, so callers needn't know its name; only a change of
 * date range sends a property along.
 */
import { InvestmentsEventNames } from '@common/constants/analytics';
import { track } from '@/lib/analytics/analytics';

export const trackAccountMenuInteracted = () => track(InvestmentsEventNames.AccountMenuInteracted);

export const trackAllocationChartViewed = () => track(InvestmentsEventNames.AllocationChartViewed);

export const trackChangeDateRangePerformanceChart = (dateRange: string | undefined) =>
  track(InvestmentsEventNames.PerformanceChartDateRangeChanged, { dateRange });
