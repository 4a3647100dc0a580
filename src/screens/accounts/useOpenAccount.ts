import { useCallback } from 'react';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountDetailScreenRoute } from './routes';

/** Pushes an account's detail screen. It keeps its identity, so rows that are given it aren't drawn again. */
export function useOpenAccount() {
  const { push } = useNavigation();
  return useCallback((accountId: string) => push(AccountDetailScreenRoute, { accountId }), [push]);
}
