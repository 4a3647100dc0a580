/*
 * Loads the household's accounts and arranges them by type, once split into assets and liabilities
 * and once as a single list. Both shapes come from the same two groupings, so they hold the same
 * groups and differ in arrangement. The saved order arrives in the same answer as the accounts,
 * and a change to either regroups them.
 */
import { useMemo } from 'react';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import type { AccountFieldsFragment, AccountFilters } from '@common/generated/graphql';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';
import { getOverviewDataForAssetTypeDisplay, sortBySavedOrder, type AccountTypeOverview } from './accountGroups';
import { GET_ACCOUNTS } from './documents';

export type AccountGroupOverview = AccountTypeOverview<AccountFieldsFragment>;

interface Options {
  shouldUseMockData?: boolean;
  filters?: AccountFilters;
}

/** The household's accounts by type: each side apart (`accountGroups`), and both in the household's own order. */
export function useAccountGroups({ shouldUseMockData = false, filters }: Options = {}) {
  // The filters pass through `getAccountFilters` even when the caller gives none. With
  // `shouldUseMockData` the same path serves placeholder data.
  const { data, isLoadingInitialData, isDataAvailable, refetch, error } = useMockableQuery(
    GET_ACCOUNTS,
    shouldUseMockData,
    { variables: { filters: getAccountFilters(filters) } },
  );
  // Undefined until there is an answer. The fallback to an empty list sits inside the memo, since
  // a new `[]` out here would change the dependency on every render.
  const accounts = data?.accounts;
  const savedOrder = data?.householdPreferences.accountGroupOrder;

  const groups = useMemo(() => {
    // The last argument picks the side: true for assets, false for liabilities.
    const assets: AccountGroupOverview[] = getOverviewDataForAssetTypeDisplay(accounts ?? [], savedOrder, true);
    const liabilities: AccountGroupOverview[] = getOverviewDataForAssetTypeDisplay(accounts ?? [], savedOrder, false);
    // Both sides are present even before an answer, so a caller can rely on two entries. The
    // single list is sorted again because joining the sides puts all assets first, while the
    // household's order may mix them.
    return {
      accountGroups: [
        { type: 'asset', sections: assets },
        { type: 'liability', sections: liabilities },
      ] as const,
      sortedGroupedAccounts: sortBySavedOrder([...assets, ...liabilities], savedOrder),
    };
  }, [accounts, savedOrder]);

  return { ...groups, isLoadingInitialData, isDataAvailable, refetch, error };
}
