import { useEffect } from 'react';
import { ForceRefreshSource } from '@common/constants/accounts';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useRefreshAllAccounts } from '@/screens/accounts/shared/useRefreshAllAccounts';

/** Has all accounts updated as soon as it is there, and the cards then. Where that was done within the hour, nothing happens. */
export function AskBanks() {
  const [refreshAll] = useRefreshAllAccounts({ source: ForceRefreshSource.MobileDashboard, isQuiet: true });
  const ask = useStableCallback(refreshAll);
  useEffect(() => void ask(), [ask]);
  return null;
}
