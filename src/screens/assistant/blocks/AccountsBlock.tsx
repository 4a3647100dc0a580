/*
 * Shows the accounts named in an assistant's message as rows that open their detail screens. The
 * ids of the block go into a query, its result is matched with them by pickByIds, and RecordRows
 * gets the rows along with the error state and a way to retry.
 */
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { AccountDetailScreenRoute } from '@/screens/accounts/routes';
import { AccountListItemNew } from '@/screens/accounts/shared/AccountListItemNew';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { AccountsBlock, type IdsData } from './blockDefinitions';
import { pickByIds, RecordRows, whenIdsAreKnown } from './RecordRows';

/**
 * The id is asked for outside the fragment too, as the rows are keyed by it here.
 */
export const GET_ACCOUNTS = gql(`
  query Mobile_AccountsMessageBlock($ids: [ID!]!) {
    accounts(filters: { ids: $ids }) {
      id
      ...AccountFields
    }
  }
`);

const WITHOUT_TOP_BORDER = { marginTop: -1 };

function Accounts({ ids }: IdsData) {
  const { push } = useNavigation();
  const { data, error, refetch } = useQuery(GET_ACCOUNTS, { variables: { ids } });
  // Keeps the rows of an old message current when accounts change elsewhere.
  useReloadOn(['accounts'], refetch);

  // The expected count comes from the ids and not from the answer, so three ids give 3 before any
  // account has loaded.
  return (
    <RecordRows
      items={pickByIds(ids, data?.accounts)}
      expectedCount={ids.length}
      rowHeight={64}
      hasFailed={!!error}
      onRetry={refetch}
      name="These accounts"
      renderRow={(account, isFirst) => (
        <AccountListItemNew
          key={account.id}
          account={account}
          style={isFirst && WITHOUT_TOP_BORDER}
          onPress={(accountId) => push(AccountDetailScreenRoute, { accountId })}
        />
      )}
    />
  );
}

export const AccountsBlockRenderer = makeBlockRenderer(AccountsBlock)(whenIdsAreKnown(Accounts));
