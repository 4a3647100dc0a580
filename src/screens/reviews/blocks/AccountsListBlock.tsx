/*
 * Queries the accounts that fit the block's type and date, then draws them as cards, one per
 * group, each with its sum and its accounts. The block's data holds only the filter, so loading,
 * failure and an empty answer are handled here, before anything is grouped. A press on an account
 * pushes its detail screen.
 */
import { View } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Card } from '@/components/kit/layout/Card';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountDetailScreenRoute } from '@/screens/accounts/routes';
import { getOverviewDataForAssetTypeDisplay } from '@/screens/accounts/shared/accountGroups';
import { AccountComponent } from '@/screens/accounts/shared/AccountComponent';
import { spacePx } from '@/theme/tokens';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { Mobile_GetAccountsListBlockDocument, type AccountsListBlockFieldsFragment } from '@common/generated/graphql';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';
import { EmptyList } from './GoalContributionsListBlock';
import type { BlockProps } from './types';

/** The accounts of one type, or all of them, with their balances of today or of a day in the past. */
export function AccountsListBlock({
  data: { accountType, displayBalanceAsOf },
}: BlockProps<AccountsListBlockFieldsFragment>) {
  const { push } = useNavigation();
  const { data, isDataAvailable, error, refetch } = useQuery(Mobile_GetAccountsListBlockDocument, {
    variables: { filters: getAccountFilters({ accountType }), displayBalanceAsOf },
  });

  // The error shows only while there is nothing to draw. Once data is available, a later error
  // leaves the list in place.
  if (!data || !isDataAvailable) {
    return error ? (
      <InlineError message={ERROR_MESSAGES.ACCOUNTS} onRetry={refetch} />
    ) : (
      <LoadingArea className="h-35" />
    );
  }
  if (data.accounts.length === 0) return <EmptyList title="No accounts" text="No accounts match this account type" />;

  // Groups are built from this shorter list, so an account outside net worth appears neither as a
  // row nor in a group.
  const accounts = data.accounts.filter(({ includeInNetWorth }) => includeInNetWorth);
  // One type is taken to lie on one side, so its first account decides: if that is an asset, only
  // [true] is grouped. Without a type, assets come first and then the rest. An empty list falls
  // back to false.
  const sides = accountType ? [accounts[0]?.isAsset ?? false] : [true, false];
  const groups = sides.flatMap((isAsset) =>
    getOverviewDataForAssetTypeDisplay(accounts, data.householdPreferences.accountGroupOrder, isAsset),
  );
  // The negative margin takes back the side padding of `BlocksList`, so the cards reach its edges.
  return (
    <View className="gap-default" style={{ marginHorizontal: -spacePx.xl }}>
      {groups.map((group) => (
        // "Other" can stand on both sides.
        <Card
          key={`${group.isAsset}:${group.title}`}
          largeTitleStyle
          title={group.title}
          subtitle={formatCurrency(group.amount)}
        >
          {group.accounts.map((account, index) => (
            <AccountComponent
              key={account.id}
              account={account}
              showDivider={index > 0}
              showLastUpdatedAt={!displayBalanceAsOf}
              onPress={() => push(AccountDetailScreenRoute, { accountId: account.id })}
            />
          ))}
        </Card>
      ))}
    </View>
  );
}
// The type of the block's data bears this fragment's name, so a field read above has to be listed
// here.
AccountsListBlock.fragments = {
  AccountsListBlockFields: gql(`
    fragment AccountsListBlockFields on AccountsListBlock {
      accountType
      displayBalanceAsOf
    }
  `),
};
