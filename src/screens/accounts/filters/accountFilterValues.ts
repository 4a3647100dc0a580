/*
 * Describes the chosen filter options and their starting state, with both lists empty.
 */
import type { FilterOption } from '@common/lib/filterOptions';

export type AccountFilterFormValues = {
  ownershipSet: FilterOption[];
  businessEntities: FilterOption[];
};

export const INITIAL_ACCOUNT_FILTER_FORM_VALUES: AccountFilterFormValues = { ownershipSet: [], businessEntities: [] };
