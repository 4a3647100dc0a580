import { useMemo, useState } from 'react';
import { MS_PER_SECOND } from '@common/constants/time';
import { announceChanges } from '@/lib/graphQl/changes';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useReloadOn } from '@/navigation/useReloadOn';
import { getConnectionStatus, isBillSyncConnected } from './connectionStatus';
import { CREATE_SPINWHEEL_TOKEN, GET_SPINWHEEL_CREDIT_REPORT } from './documents';

const SYNC_TIMEOUT_MS = 10 * MS_PER_SECOND;

/** The signed-in member's link with the credit report, and the cards and loans that came of it. */
export function useSpinwheel() {
  const [isCreditReportSyncTimedOut, setIsTimedOut] = useState(false);
  const createToken = useWrite(CREATE_SPINWHEEL_TOKEN);
  const [poll, { data, error, isPolling, refetch }] = usePollQueryUntil(GET_SPINWHEEL_CREDIT_REPORT, {
    skipWhenNotPolling: false,
    pollUntil: ({ spinwheelUser }) => !!isBillSyncConnected(spinwheelUser),
    pollIntervalMs: MS_PER_SECOND,
    pollTimeoutMs: SYNC_TIMEOUT_MS,
    onComplete: () => announceChanges('recurring', 'credit'),
    onTimeoutReached: () => setIsTimedOut(true),
  });
  useReloadOn(['credit', 'recurring', 'accounts'], refetch);

  const spinwheelUser = data?.spinwheelUser;
  const creditReportLiabilityAccounts = data?.creditReportLiabilityAccounts;
  const liabilityCount = creditReportLiabilityAccounts?.length ?? 0;

  return {
    /** Asks for the credit report. Resolves to the service's token. */
    async authSpinwheel() {
      const { token } = await createToken({ input: { isBillSyncTrackingEnabled: true } });
      if (!token) throw new Error('The credit report service gave no token');
      return token;
    },
    /** Watches for the link to become active. Resolves when it has, or when the time is up. */
    syncCreditReport() {
      setIsTimedOut(false);
      return poll();
    },
    isSyncingCreditReport: isPolling,
    spinwheelUser,
    creditReportLiabilityAccounts,
    isLoadingCreditReport: !data && !error,
    error: data ? undefined : error,
    refetch,
    connectionStatus: useMemo(
      () => getConnectionStatus(spinwheelUser, liabilityCount, isCreditReportSyncTimedOut),
      [spinwheelUser, liabilityCount, isCreditReportSyncTimedOut],
    ),
  };
}
