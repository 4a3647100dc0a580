import type { AccountFilters } from '@common/generated/graphql';

/** Every filter unset: the server then answers all accounts that aren't deleted. */
export const DEFAULT_ACCOUNT_FILTERS: AccountFilters = {};

export const getAccountFilters = (filters?: AccountFilters | null): AccountFilters => ({
  ...DEFAULT_ACCOUNT_FILTERS,
  ...filters,
});
