import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';

import { gql } from '@/lib/graphQl/gql';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import { getHasAddedAccounts } from '@/state/accounts/selectors';
import { setHasAddedAccounts } from '@/state/accounts/slice';
import { useDispatch, useSelector } from '@/state/hooks';

export const GET_HAS_ACCOUNTS = gql(`
  query Mobile_GetHasAccounts {
    hasAccounts
  }
`);

/** Whether the household has any account; `undefined` while unknown. A yes is remembered and not asked again. */
export function useHasAccounts() {
  const dispatch = useDispatch();
  const remembered = useSelector(getHasAddedAccounts);
  const { data, isDataAvailable, refetch, error, isLoadingInitialData } = useQueryWithCacheExpiration(
    GET_HAS_ACCOUNTS,
    { cacheExpiration: { minutes: 10 }, skip: remembered === true },
  );

  // While it is being asked again, `data` dates from before the last account was deleted.
  const isConfirmed = isDataAvailable && data?.hasAccounts === true;
  useEffect(() => {
    if (isConfirmed) dispatch(setHasAddedAccounts(true));
  }, [isConfirmed, dispatch]);

  return { hasAccounts: remembered ?? data?.hasAccounts ?? undefined, refetch, error, isLoadingInitialData };
}

/** Gives a function for after a deletion, which may have taken the last account: whoever needs to know asks again. */
export function useForgetHasAccounts() {
  const { cache } = useApolloClient();
  const dispatch = useDispatch();
  return () => {
    cache.evict({ fieldName: 'hasAccounts' });
    dispatch(setHasAddedAccounts(undefined));
  };
}
