import { getForceEmptyState } from '@/state/employee/selectors';
import { useSelector } from '@/state/hooks';

import { useHasAccounts } from './useHasAccounts';

/** `[show]`: whether a screen shows placeholder data, because the household is known to have no accounts. */
export function useShowEmptyState(): [show: boolean] {
  const isForced = useSelector(getForceEmptyState);
  const { hasAccounts } = useHasAccounts();
  return [Boolean(isForced) || hasAccounts === false];
}
