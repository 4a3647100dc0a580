import type { RecurringTransactionFilter } from '@common/generated/graphql';

import { getChosenValues, type FilterOption } from '../filterOptions';

export interface RecurringFilters {
  accounts?: FilterOption[];
  categories?: FilterOption[];
  frequencies?: FilterOption[];
  recurringTypes?: FilterOption[];
}

export const INITIAL_FILTER_FORM_VALUES: RecurringFilters = {};

export function convertFilterFormValuesToQueryInput(filters: RecurringFilters): RecurringTransactionFilter {
  return {
    accounts: getChosenValues(filters.accounts),
    categories: getChosenValues(filters.categories),
    frequencies: getChosenValues(filters.frequencies),
    recurringTypes: getChosenValues(filters.recurringTypes),
  };
}
