import { isEqual, omit } from 'es-toolkit';
import type { TransactionFilterInput } from '@common/generated/graphql';
import { resolveDateRangeWithRelativeTimeframe } from '@common/lib/dateRanges';
import { LAST_12_MONTHS_INDEX } from '@common/lib/transactionFilters/dateRangeShortcuts';
import {
  INITIAL_FILTER_FORM_VALUES,
  type TransactionFilterFormValues,
} from '@common/lib/transactionFilters/formValues';
import { convertFilterFormValuesToQueryInput } from '@common/lib/transactionFilters/queryInput';

/** What a saved report may ask for beyond what the filters screen offers. */
const SAVED_ONLY_KEYS = [
  'categoryGroups',
  'categoryType',
  'importedFromMint',
  'isFlexSpending',
  'isUncategorized',
  'isUntagged',
  'search',
  'uploadedStatement',
] as const;

/** The filters of the reports. The keys that only a saved report has are sent as they are. */
export type ReportsFilterValues = TransactionFilterFormValues &
  Pick<TransactionFilterInput, (typeof SAVED_ONLY_KEYS)[number]>;

export const INITIAL_REPORTS_FILTER_VALUES: ReportsFilterValues = {
  ...INITIAL_FILTER_FORM_VALUES,
  dateRangeShortcut: LAST_12_MONTHS_INDEX,
};

/** What was applied, without the filters that the screen can't show, once any other has changed. */
export function withoutSavedOnlyFilters(applied: ReportsFilterValues, before: ReportsFilterValues) {
  return isEqual(applied, before) ? before : omit(applied, SAVED_ONLY_KEYS);
}

/**
 * The filters as the reports query them: a relative range becomes the two dates that it covers today. The server would
 * let the relative one win over the dates of a bar that was tapped.
 */
export function convertReportsFiltersToQueryInput(values: ReportsFilterValues): TransactionFilterInput {
  const { timeframePeriod: period, ...input } = convertFilterFormValuesToQueryInput(values);
  if (!period) return input;
  return {
    ...input,
    ...resolveDateRangeWithRelativeTimeframe(null, null, period.unit, period.value, period.includeCurrent),
  };
}
