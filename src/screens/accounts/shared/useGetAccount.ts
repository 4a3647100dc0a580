import { Common_GetAccountDocument } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { useQuery } from '@/lib/graphQl/useQuery';

/** An account's name and logo. Nothing is sent without an id. */
export function useGetAccount(accountId: Maybe<string>) {
  const { data, error, isLoadingInitialData } = useQuery(Common_GetAccountDocument, {
    variables: { id: accountId ?? '' },
    skip: !accountId,
    fetchPolicy: 'cache-first',
  });
  // While another account loads, or once the id is cleared, `data` still holds the previous one.
  const account = data?.account && data.account.id === accountId ? data.account : undefined;
  return { account, error, isLoading: isLoadingInitialData };
}
