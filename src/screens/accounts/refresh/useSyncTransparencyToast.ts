/*
 * Ties the refresh button, the store and the toast together, so that one toast follows a refresh
 * however it began. A tap opens the toast before the server has answered; once an operation id
 * lands in the store, adoptOperation settles what the tap left open. An operation found by the
 * query on mount is put into the store and then takes the same path. The request ref carries the
 * fate of the latest tap between these callbacks without causing renders. Callers must report a
 * refused refresh through handleRefreshError, or the toast would go on waiting.
 */
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useMemo, useRef } from 'react';
import { useToast } from '@/components/qel/useToast';
import { useLoading } from '@/lib/hooks/useLoading';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useDispatch, useSelector } from '@/state/hooks';
import { getActiveForceRefreshOperationId, getDismissedForceRefreshOperationId } from '@/state/persistentUi/selectors';
import {
  setActiveForceRefreshOperationId,
  setForceRefreshOrderedAccounts,
  setForceRefreshRateLimitError,
} from '@/state/persistentUi/slice';
import { MS_PER_MINUTE } from '@common/constants/time';
import { ForceRefreshOperationState } from '@common/generated/graphql';
import type { AccountGroupOverview } from '../shared/useAccountGroups';
import { dismissRefresh } from './dismissRefresh';
import { LATEST_FORCE_REFRESH_OPERATION_QUERY } from '../shared/refresh/documents';
import { getOrderedRefreshAccounts } from '../shared/refresh/refreshProgress';
import { RefreshProgressToast } from './RefreshProgressToast';
import { useIsSyncTransparencyOn } from '../shared/refresh/useIsSyncTransparencyOn';

const TOAST_LIFE_MS = 2 * MS_PER_MINUTE;

/** What became of the latest tap on "Refresh all" while its answer was awaited. */
type Request = 'none' | 'shown' | 'closed' | 'failed';

interface Options {
  sortedGroupedAccounts: readonly AccountGroupOverview[];
  /** Starts the refresh of all accounts. */
  onRefresh: () => unknown;
}

/** Shows the progress of a refresh of all accounts: one begun here, one begun elsewhere, or one from before a restart. */
export function useSyncTransparencyToast({ sortedGroupedAccounts, onRefresh }: Options) {
  const client = useApolloClient();
  const dispatch = useDispatch();
  const isOn = useIsSyncTransparencyOn();
  const activeId = useSelector(getActiveForceRefreshOperationId);
  const dismissedId = useSelector(getDismissedForceRefreshOperationId);
  const toast = useToast(RefreshProgressToast, { timeout: TOAST_LIFE_MS, haptics: false });
  const orderedAccounts = useMemo(() => getOrderedRefreshAccounts(sortedGroupedAccounts), [sortedGroupedAccounts]);
  const request = useRef<Request>('none');

  // Also used as onReopen. After a failed request it refuses, so closing the details sheet doesn't
  // bring back a toast for a refresh that never started.
  const openToast: () => void = useStableCallback(() => {
    if (toast.isVisible || request.current === 'failed') return;
    toast.open({
      onDismiss: toast.close,
      onReopen: openToast,
      // Closing the toast before the id arrives can't dismiss an operation yet, so the wish is
      // remembered for adoptOperation.
      onDismissed: () => {
        if (request.current === 'shown') request.current = 'closed';
      },
    });
  });

  // The outcome is read and then reset, so it counts for one operation only. 'closed' dismisses
  // the new operation at once, 'shown' keeps the toast already open, and anything else opens one.
  const adoptOperation = useEffectEvent(() => {
    const outcome = request.current;
    request.current = 'none';
    dispatch(setForceRefreshRateLimitError(false));
    if (outcome === 'closed') dispatch(dismissRefresh());
    else if (outcome !== 'shown') openToast();
  });
  useEffect(() => {
    if (isOn && activeId) adoptOperation();
  }, [isOn, activeId]);

  // An empty list, as before the accounts have loaded, must not overwrite the stored order.
  useEffect(() => {
    if (isOn && activeId && orderedAccounts.length > 0) dispatch(setForceRefreshOrderedAccounts(orderedAccounts));
  }, [isOn, activeId, orderedAccounts, dispatch]);

  // Runs when the query answers and reads the values of that moment, so a tap made in the
  // meantime, an operation already active or one the user dismissed is left alone.
  const resume = useEffectEvent((operationId: string) => {
    const isFree = !activeId && request.current === 'none';
    if (isFree && operationId !== dismissedId) dispatch(setActiveForceRefreshOperationId(operationId));
  });
  useEffect(() => {
    if (!isOn) return;
    // Drops an answer that arrives after unmount or after the feature was switched off.
    let isWanted = true;
    client.query({ query: LATEST_FORCE_REFRESH_OPERATION_QUERY, fetchPolicy: 'network-only' }).then(
      ({ data }) => {
        const latest = data?.latestForceRefreshOperation;
        if (isWanted && latest && latest.state !== ForceRefreshOperationState.COMPLETED) resume(latest.id);
      },
      // The refresh goes on without being shown.
      () => undefined,
    );
    return () => {
      isWanted = false;
    };
  }, [isOn, client]);

  // The ref and the store are set before onRefresh, since its answer may bring the id or an error
  // that relies on them.
  const [isRequesting, handleForceRefresh] = useLoading(() => {
    if (isOn) {
      request.current = 'shown';
      dispatch(setForceRefreshRateLimitError(false));
      dispatch(setForceRefreshOrderedAccounts(orderedAccounts));
      openToast();
    }
    return onRefresh();
  });

  const handleRefreshError = useStableCallback((isRateLimited: boolean) => {
    // 'none' on a rate limit means that closing that notice isn't later taken as closing a new
    // refresh.
    request.current = isRateLimited ? 'none' : 'failed';
    if (isRateLimited && isOn) dispatch(setForceRefreshRateLimitError(true));
    else toast.close();
  });

  return {
    isRefreshOperationInProgress: isRequesting || (!!activeId && activeId !== dismissedId),
    handleForceRefresh,
    handleRefreshError,
  };
}
