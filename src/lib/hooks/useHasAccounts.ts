import { useEffect } from 'react';

import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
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
  const { data, refetch, error, isLoadingInitialData, isNetworkRequestInFlight } = useQuery(GET_HAS_ACCOUNTS, {
    skip: remembered === true,
  });

  // While the request runs, `data` is the cache's, which may date from before the last account was deleted.
  const isConfirmed = data?.hasAccounts === true && !isNetworkRequestInFlight;
  useEffect(() => {
    if (isConfirmed) dispatch(setHasAddedAccounts(true));
  }, [isConfirmed, dispatch]);

  return { hasAccounts: remembered ?? data?.hasAccounts ?? undefined, refetch, error, isLoadingInitialData };
}
