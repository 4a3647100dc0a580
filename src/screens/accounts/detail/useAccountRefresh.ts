import { useEffect } from 'react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useLoading } from '@/lib/hooks/useLoading';
import { useForceRefreshAccount } from '../useForceRefreshAccount';
import { ForceRefreshSource } from '@common/constants/accounts';
import { ACCOUNTS } from '@common/copy/accounts';
import { ErrorCode, type AccountFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

const FAILED = { variant: 'error', title: "We couldn't refresh this account" } as const;
const RATE_LIMITED = { title: 'You’ve recently refreshed this account', description: 'Try again in about an hour.' };

/** Resolves to the account as the server has it now, or to nothing when the request is lost. */
export type ReloadAccount = () => Promise<Maybe<AccountFieldsFragment>>;

/** Refreshes one account, brings the screens up to date at the end, and says how it went. */
export function useAccountRefresh(accountId: string, reloadAccount: ReloadAccount) {
  const { open: showToast } = useToast(QelToast);

  async function finish() {
    // A sync that fails ends like any other: only the account tells which it was.
    const account = await reloadAccount();
    if (!account) return;
    showToast(account.connectionStatus ? FAILED : { variant: 'success', title: 'Your account has been refreshed' });
  }

  const [request, { canBeForceRefreshed, hasSyncOrRecentRefreshRequest, failure }] = useForceRefreshAccount(accountId, {
    source: ForceRefreshSource.MobileAccountDetail,
    onDidFinishRefresh: () => void finish(),
  });
  const [isRequesting, refresh] = useLoading(request);

  useEffect(() => {
    if (!failure) return;
    const description = failure.message ?? ACCOUNTS.REFRESH_ALL_FAILED_TOAST_SUBTITLE;
    showToast(failure.code === ErrorCode.TOO_MANY_REQUESTS ? RATE_LIMITED : { ...FAILED, description });
  }, [failure, showToast]);

  return { refresh, canRefresh: canBeForceRefreshed, isSyncing: isRequesting || hasSyncOrRecentRefreshRequest };
}
