/*
 * Wraps the plain refresh request with what the user gets to see: toasts, or the id of the running
 * operation in the store when progress is shown account by account. The callbacks follow the
 * course of a request: before it is sent, once it is accepted, when the sync ends, or on failure.
 * They share one toast, and each stage closes or replaces what the previous one left. Quiet mode
 * silences all stages but failure.
 */
import type { ForceRefreshSource } from '@common/constants/accounts';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { MS_PER_SECOND } from '@common/constants/time';
import { ACCOUNTS } from '@common/copy/accounts';
import { ErrorCode } from '@common/generated/graphql';
import { QelToast, type QelToastProps } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { useDispatch } from '@/state/hooks';
import { setActiveForceRefreshOperationId } from '@/state/persistentUi/slice';
import { useForceRefreshAllAccounts } from './refresh/useForceRefreshAllAccounts';
import { useIsSyncTransparencyOn } from './refresh/useIsSyncTransparencyOn';
import { announceSync } from './refresh/useSyncWatch';

const TOAST_LIFE_MS = 10 * MS_PER_SECOND;

interface Options {
  source: ForceRefreshSource;
  /** The caller tells of the rate limit itself. */
  skipGlobalRateLimitHandler?: boolean;
  /** Tells of nothing but a failure, for a caller that does more than ask the banks. */
  isQuiet?: boolean;
  /**
   * Called for every failure, before a toast is chosen, so a caller can respond to the rate limit
   * in its own way.
   */
  onError?: (isRateLimited: boolean) => void;
}

/** The entry point of every "Refresh all". */
export function useRefreshAllAccounts({
  source,
  isQuiet = false,
  skipGlobalRateLimitHandler = isQuiet,
  onError,
}: Options) {
  const dispatch = useDispatch();
  const showsProgress = useIsSyncTransparencyOn();
  const toast = useToast(QelToast, { timeout: TOAST_LIFE_MS });

  // Closing first makes the new message take the place of the old one, with its own props.
  const replaceToast = (props: QelToastProps) => {
    toast.close();
    toast.open(props);
  };

  // Announces the changes once more at the press, so that what the user goes on to see is
  // reloaded, and then dismisses the toast.
  const showLatest = () => {
    announceSync();
    toast.close();
  };

  return useForceRefreshAllAccounts({
    source,
    skipGlobalRateLimitHandler,
    beforeStartRefresh: () => {
      track(AnalyticsEventNames.CredentialRefreshAllRequested);
      // With no start toast to show, one left from an earlier refresh, such as its error, still
      // has to go.
      if (showsProgress || isQuiet) return toast.close();
      replaceToast({
        title: ACCOUNTS.REFRESH_ALL_TOAST_TITLE,
        description: ACCOUNTS.REFRESH_ALL_TOAST_SUBTITLE,
        actions: [{ text: ACCOUNTS.REFRESH_ALL_TOAST_BUTTON, onPress: toast.close }],
      });
    },
    onDidStartRefresh: (operationId) => {
      // The id may be null even though the request was accepted; then there is no operation to
      // follow and the store stays as it was.
      if (showsProgress && !isQuiet && operationId) dispatch(setActiveForceRefreshOperationId(operationId));
    },
    // Runs for a sync that was already under way as well, so this toast may appear without a start
    // toast before it.
    onDidFinishRefresh: () => {
      if (showsProgress || isQuiet) return;
      replaceToast({
        title: ACCOUNTS.REFRESHED_ALL_ACCOUNTS_TOAST_TITLE,
        description: ACCOUNTS.REFRESHED_ALL_ACCOUNTS_TOAST_SUBTITLE,
        actions: [{ text: ACCOUNTS.REFRESHED_ALL_ACCOUNTS_TOAST_CTA, onPress: showLatest }],
      });
    },
    // Failures are shown in quiet mode and with progress on, too. The rate limit is the exception:
    // it gets a toast here just when the server put it in words and the caller did not take it
    // over. A refusal with the message "Try later" shows that text, and a lost request shows the
    // general one.
    onError: ({ code, message }) => {
      track(AnalyticsEventNames.CredentialRefreshAllErrored, { error_code: code });
      const isRateLimited = code === ErrorCode.TOO_MANY_REQUESTS;
      onError?.(isRateLimited);
      // Without words of its own the limit came as a GraphQL error, which the client has already alerted.
      if (isRateLimited && (skipGlobalRateLimitHandler || !message)) return toast.close();
      replaceToast({
        variant: 'error',
        title: ACCOUNTS.REFRESH_ALL_FAILED_TOAST_TITLE,
        description: message ?? ACCOUNTS.REFRESH_ALL_FAILED_TOAST_SUBTITLE,
      });
    },
  });
}
