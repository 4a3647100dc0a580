/*
 * Holds the filter choices for recurring streams as the form keeps them, options with their
 * labels, and reduces them to the values a query takes.
 */
import type { RecurringTransactionFilter } from '@common/generated/graphql';

import { getChosenValues, type FilterOption } from '../filterOptions';

export interface RecurringFilters {
  /** Only arranges the list of all streams; the server never sees it. */
  groupBy?: 'frequency' | 'category';
  accounts?: FilterOption[];
  categories?: FilterOption[];
  frequencies?: FilterOption[];
  recurringTypes?: FilterOption[];
}

export const INITIAL_FILTER_FORM_VALUES: RecurringFilters = {};

/**
 * `groupBy` is left out on purpose. A new filter has to be added here as well, or choosing it
 * won't affect the query.
 */
export function convertFilterFormValuesToQueryInput(filters: RecurringFilters): RecurringTransactionFilter {
  return {
    accounts: getChosenValues(filters.accounts),
    categories: getChosenValues(filters.categories),
    frequencies: getChosenValues(filters.frequencies),
    recurringTypes: getChosenValues(filters.recurringTypes),
  };
}
