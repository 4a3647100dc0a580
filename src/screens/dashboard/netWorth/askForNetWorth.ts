/*
 * Sends the queries for snapshots and accounts through sendAhead and returns both results in one
 * array.
 */
import { sendAhead } from '@/lib/graphQl/sendAhead';
import { Common_GetAggregateSnapshotsDocument, Mobile_GetAccountsDocument } from '@common/generated/graphql';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';
import { getDateRanges, getRangeStartDate, type DateRange } from '@common/lib/accounts/dateRanges';
import type { AskAhead } from '../widgetHelpers';

export const getSnapshotsVariables = ({ duration }: DateRange) => ({
  filters: { startDate: getRangeStartDate(duration), endDate: null, useAdaptiveGranularity: true },
});

/**
 * The snapshots are asked for the first date range only, whichever is selected later. Both
 * requests carry the same isOfUse.
 */
export const askForNetWorth: AskAhead = (isOfUse) => [
  sendAhead(Common_GetAggregateSnapshotsDocument, getSnapshotsVariables(getDateRanges()[0]), { isOfUse }),
  sendAhead(Mobile_GetAccountsDocument, { filters: getAccountFilters() }, { isOfUse }),
];
