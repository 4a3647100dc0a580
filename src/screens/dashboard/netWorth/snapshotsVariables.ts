/*
 * Builds the snapshot filters from a range's duration, with endDate set to null.
 */
import { getRangeStartDate, type DateRange } from '@common/lib/accounts/dateRanges';

export const getSnapshotsVariables = ({ duration }: DateRange) => ({
  filters: { startDate: getRangeStartDate(duration), endDate: null, useAdaptiveGranularity: true },
});
