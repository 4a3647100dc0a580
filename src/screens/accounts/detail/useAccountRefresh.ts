import { useEffect } from 'react';
import { ForceRefreshSource } from '@common/constants/accounts';
import { ACCOUNTS } from '@common/copy/accounts';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useLoading } from '@/lib/hooks/useLoading';
import { useForceRefreshAccount } from '../refresh/useForceRefreshAccount';
import { useRefetchActiveQueries } from '../refresh/useRefetchActiveQueries';

/** Refreshes one account, says so when that is refused, and brings the screens up to date at its end. */
export function useAccountRefresh(accountId: string) {
  const { open: showToast } = useToast(QelToast);
  const refetchActiveQueries = useRefetchActiveQueries();
  const [request, { canBeForceRefreshed, hasSyncOrRecentRefreshRequest, failure }] = useForceRefreshAccount(accountId, {
    source: ForceRefreshSource.MobileAccountDetail,
    onDidFinishRefresh: refetchActiveQueries,
  });
  const [isRequesting, refresh] = useLoading(request);

  useEffect(() => {
    if (!failure) return;
    const description = failure.message ?? ACCOUNTS.REFRESH_ALL_FAILED_TOAST_SUBTITLE;
    showToast({ variant: 'error', title: 'We couldn’t refresh this account', description });
  }, [failure, showToast]);

  return { refresh, canRefresh: canBeForceRefreshed, isSyncing: isRequesting || hasSyncOrRecentRefreshRequest };
}
