import { useEffect, useEffectEvent } from 'react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useLoading } from '@/lib/hooks/useLoading';
import { useForceRefreshAccount } from '../useForceRefreshAccount';
import { ForceRefreshSource } from '@common/constants/accounts';
import { ACCOUNTS } from '@common/copy/accounts';
import { ErrorCode, type AccountFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

const FAILED = { variant: 'error', title: "We couldn't refresh this account" } as const;
const RATE_LIMITED = { title: 'You’ve recently refreshed this account' };

/** Resolves to the account as the server has it now, or to nothing when the request is lost. */
export type ReloadAccount = () => Promise<Maybe<AccountFieldsFragment>>;

/**
 * Refreshes one account, brings the screens up to date at the end, and says how it went. By then another account may be open,
 * so it says which.
 */
export function useAccountRefresh({ id, displayName }: AccountFieldsFragment, reloadAccount: ReloadAccount) {
  const { open: showToast } = useToast(QelToast);

  async function finish() {
    // A sync that fails ends like any other: only the account tells which it was.
    const account = await reloadAccount();
    if (!account) return;
    const outcome = account.connectionStatus
      ? FAILED
      : ({ variant: 'success', title: 'Your account has been refreshed' } as const);
    showToast({ ...outcome, description: displayName });
  }

  const [request, { canBeForceRefreshed, hasSyncOrRecentRefreshRequest, failure }] = useForceRefreshAccount(id, {
    source: ForceRefreshSource.MobileAccountDetail,
    onDidFinishRefresh: () => void finish(),
  });
  const [isRequesting, refresh] = useLoading(request);

  const tellFailure = useEffectEvent(({ code, message }: NonNullable<typeof failure>) => {
    const isTooSoon = code === ErrorCode.TOO_MANY_REQUESTS;
    const reason = isTooSoon ? 'Try again in about an hour.' : (message ?? ACCOUNTS.REFRESH_ALL_FAILED_TOAST_SUBTITLE);
    showToast({ ...(isTooSoon ? RATE_LIMITED : FAILED), description: `${displayName}: ${reason}` });
  });
  useEffect(() => {
    if (failure) tellFailure(failure);
  }, [failure]);

  return { refresh, canRefresh: canBeForceRefreshed, isSyncing: isRequesting || hasSyncOrRecentRefreshRequest };
}
