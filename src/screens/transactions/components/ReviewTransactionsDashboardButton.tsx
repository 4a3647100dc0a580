/*
 * Asks how many transactions wait for review and, if there are some, shows a button that opens the
 * rapid review at the first of them. The filters are state, so a dashboard refresh either repeats
 * the query or moves it to a new date range. Refs hold what must not cause a render: whether the
 * view was tracked, and until when presses are ignored.
 */
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { ReviewActionButton } from '@/components/kit/buttons/ReviewActionButton';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { OUT_OF_REACH } from '@/components/kit/layout/outOfReach';
import { track } from '@/lib/analytics/analytics';
import { DASHBOARD_REFRESH } from '@/lib/events/eventNames';
import { useEventListener } from '@/lib/events/useEventListener';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useOnRouteBlur, useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import { spacePx } from '@/theme/tokens';
import { RapidReviewEventNames } from '@common/constants/analytics';
import { Mobile_ReviewTransactionsDashboardButtonDocument } from '@common/generated/graphql';
import { RapidTransactionReviewScreenRoute } from '../review/routes';
import { getWaitingFilters, WITH_HIDDEN } from '../waitingFilters';

const MAX_SHOWN_COUNT = 100;
const PRESS_GUARD_MS = 500;

/** Invites to the rapid review while any transaction of the last 60 days needs it, whatever the review's own filters. */
export function ReviewTransactionsDashboardButton() {
  const { push } = useNavigation();
  const [filters, setFilters] = useState(getWaitingFilters);
  const { data, error, refetch } = useQuery(Mobile_ReviewTransactionsDashboardButtonDocument, {
    variables: { filters },
  });
  // Both stay undefined until an answer comes, which keeps "not known yet" apart from a count of
  // 0.
  const { totalCount, results } = data?.allTransactions ?? {};

  // One event per mount: a later refresh that changes the count sends no other.
  const hasTracked = useRef(false);
  useEffect(() => {
    if (totalCount === undefined || hasTracked.current) return;
    hasTracked.current = true;
    track(RapidReviewEventNames.BannerViewed, { transactionCount: totalCount });
  }, [totalCount]);

  function reload() {
    // The 60 days move on while the app stays open.
    const current = getWaitingFilters();
    // With the same end date the variables wouldn't change, so the query has to be repeated by
    // hand.
    if (current.endDate === filters.endDate) void refetch();
    else setFilters(current);
  }

  useEventListener(DASHBOARD_REFRESH, reload);

  // A ref and not state, since a second press can come before the next render.
  const lockedUntil = useRef(0);
  // While another screen is in front the button stays locked for good; coming back sets 0, which
  // unlocks it at once.
  useOnRouteBlur(() => (lockedUntil.current = Infinity));
  useOnRouteFocus(() => (lockedUntil.current = 0));

  function open() {
    // A press at 1000 locks until 1500: one at 1200 is dropped, one at 1500 passes.
    if (Date.now() < lockedUntil.current) return;
    lockedUntil.current = Date.now() + PRESS_GUARD_MS;
    push(RapidTransactionReviewScreenRoute, {
      firstTransactionId: results?.[0]?.id,
      additionalFilters: WITH_HIDDEN,
      entryPoint: 'dashboard',
    });
  }

  const count = totalCount ?? 0;
  return (
    // Most often something waits, so its room is held until that is known, and the cards below stay where they are.
    <ExpandableView expanded={count > 0 || !(data ?? error)}>
      <View {...(count === 0 && { ...OUT_OF_REACH, style: { opacity: 0 } })}>
        <ReviewActionButton
          icon="stack"
          title="Let's review some transactions"
          subtitle={`${count > MAX_SHOWN_COUNT ? `${MAX_SHOWN_COUNT}+` : count} remaining`}
          style={{ marginBottom: spacePx.sm }}
          onPress={open}
        />
      </View>
    </ExpandableView>
  );
}
