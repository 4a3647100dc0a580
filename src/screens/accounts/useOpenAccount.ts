import { useCallback } from 'react';
import { isRouteRegistered } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { RouteName } from './routeNames';

/** Pushes an account's detail screen; nothing where that screen isn't registered. */
export function useOpenAccount() {
  const { navigateToRouteName } = useNavigation();
  const open = useCallback(
    (accountId: string) => navigateToRouteName(RouteName.AccountDetail, { accountId }),
    [navigateToRouteName],
  );
  return isRouteRegistered(RouteName.AccountDetail) ? open : undefined;
}
