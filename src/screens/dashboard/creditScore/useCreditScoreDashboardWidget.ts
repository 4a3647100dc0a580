/*
 * Loads the household's scores and, while the member's tracking is enabled but no own score is
 * there, polls until one arrives or the time is up. Status, waiting and badge are all derived from
 * the query's data on each render; only the timeout is kept as state.
 */
import { DateTime } from 'luxon';
import { useEffect, useState } from 'react';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';
import { GET_SPINWHEEL_CREDIT_SCORE_SNAPSHOTS } from '@/screens/creditScore/documents';
import type { CreditScoreAnswer } from '@/screens/creditScore/snapshots';
import { CreditScoreTrackingStatus } from '@common/generated/graphql';
import { MS_PER_SECOND } from '@common/constants/time';

const POLL_INTERVAL_MS = 2 * MS_PER_SECOND;
/**
 * At one poll every 2 seconds, 60 seconds leave room for about 30.
 */
const POLL_TIMEOUT_MS = 60 * MS_PER_SECOND;
/**
 * Counts 60 calendar days from local midnight, so the badge ends at a midnight too.
 */
const NEW_UNTIL = DateTime.local(2025, 7, 7).plus({ days: 60 });

/** Another member's scores don't end the wait for one's own. */
const hasOwnScore = ({ me, creditScoreSnapshots }: CreditScoreAnswer) =>
  !!creditScoreSnapshots?.some(({ user }) => user?.id === me.id);

/** The household's scores. Once tracking is on, it watches for the member's first. */
export function useCreditScoreDashboardWidget({ skip }: { skip: boolean }) {
  // Nothing sets this back to false, so it holds until the component using the hook is mounted
  // anew.
  const [hasReachedPollTimeout, setHasReachedPollTimeout] = useState(false);
  const [startPollingSnapshots, query] = usePollQueryUntil(GET_SPINWHEEL_CREDIT_SCORE_SNAPSHOTS, {
    skip,
    skipWhenNotPolling: false,
    pollUntil: hasOwnScore,
    pollIntervalMs: POLL_INTERVAL_MS,
    pollTimeoutMs: POLL_TIMEOUT_MS,
    onTimeoutReached: () => setHasReachedPollTimeout(true),
  });

  const { data } = query;
  const status = data?.spinwheelUser?.creditScoreTrackingStatus ?? CreditScoreTrackingStatus.DISABLED;
  // Without data the status is only a fallback, so no wait begins before the first answer.
  const isWaiting = !!data && status === CreditScoreTrackingStatus.ENABLED && !hasOwnScore(data);
  // Starts polling when the wait begins. Later answers that leave isWaiting true don't run the
  // effect again, provided that the start function stays the same.
  useEffect(() => {
    if (isWaiting) void startPollingSnapshots();
  }, [isWaiting, startPollingSnapshots]);

  return {
    query,
    status,
    showNewBadge: DateTime.now() < NEW_UNTIL && status === CreditScoreTrackingStatus.DISABLED,
    hasReachedPollTimeout,
  };
}
