import { useCallback } from 'react';
import { useNavigation } from '@/navigation/useNavigation';
import { ManualAccountTypeListRoute } from './routes';

/** Opens the flow that adds an account. With no data provider to link through, that is the list of manual types. */
export function useLinkAccount() {
  const { showModal } = useNavigation();
  return useCallback(() => showModal(ManualAccountTypeListRoute), [showModal]);
}
