import type { TransactionFilterInput } from '@common/generated/graphql';
import { resolveDateRangeWithRelativeTimeframe } from '@common/lib/dateRanges';
import { LAST_12_MONTHS_INDEX } from '@common/lib/transactionFilters/dateRangeShortcuts';
import {
  INITIAL_FILTER_FORM_VALUES,
  type TransactionFilterFormValues,
} from '@common/lib/transactionFilters/formValues';
import { convertFilterFormValuesToQueryInput } from '@common/lib/transactionFilters/queryInput';

/** The filters of the reports. Only a saved report has the keys that are picked here, and they are sent as they are. */
export type ReportsFilterValues = TransactionFilterFormValues &
  Pick<
    TransactionFilterInput,
    | 'categoryGroups'
    | 'categoryType'
    | 'importedFromMint'
    | 'isFlexSpending'
    | 'isUncategorized'
    | 'isUntagged'
    | 'search'
    | 'uploadedStatement'
  >;

export const INITIAL_REPORTS_FILTER_VALUES: ReportsFilterValues = {
  ...INITIAL_FILTER_FORM_VALUES,
  dateRangeShortcut: LAST_12_MONTHS_INDEX,
};

/**
 * The filters as the reports query them: a relative range becomes the two dates that it covers today. The server would
 * let the relative one win over the dates of a bar that was tapped.
 */
export function convertReportsFiltersToQueryInput(values: ReportsFilterValues, today?: string): TransactionFilterInput {
  const { timeframePeriod: period, ...input } = convertFilterFormValuesToQueryInput(values);
  if (!period) return input;
  return {
    ...input,
    ...resolveDateRangeWithRelativeTimeframe(null, null, period.unit, period.value, period.includeCurrent, today),
  };
}
