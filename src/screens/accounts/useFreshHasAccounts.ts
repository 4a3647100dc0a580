import { useHasAccounts } from '@/lib/hooks/useHasAccounts';
import { useReloadOn } from '@/navigation/useReloadOn';

/** Screens read from the cache that a household has no accounts yet. The first one can come from anywhere. */
export function useFreshHasAccounts() {
  const { hasAccounts, refetch } = useHasAccounts();
  useReloadOn(['accounts'], () => hasAccounts === false && refetch());
}
