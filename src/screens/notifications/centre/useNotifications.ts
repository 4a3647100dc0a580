/*
 * Loads the notifications page by page into Apollo's cache and offers the writes that act on them.
 * The query's result feeds the flat list and its pinned, unread and read groups; marking all,
 * clearing and dismissing first wait for the server and then edit the held result through
 * `changeItems`. Paging and reloading must not overlap, so a page asked for during a reload is
 * remembered in a ref and fetched once the reload ends. Reloads ask for as many items as are held,
 * up to a limit.
 */
import { useApolloClient } from '@apollo/client/react';
import { noop } from 'es-toolkit';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { mergeNextRelayPage } from '@/lib/graphQl/paging';
import { useQueryAsIs } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useReloadOn } from '@/navigation/useReloadOn';
import type { ActivityEventType, Common_GetNotificationCenterQuery } from '@common/generated/graphql';
import {
  CLEAR_ALL_ACTIVITIES_MUTATION,
  DISMISS_ACTIVITY_MUTATION,
  GET_NOTIFICATION_CENTER,
  MARK_ACTIVITY_AS_READ_MUTATION,
  MARK_ALL_AS_READ_MUTATION,
} from '../documents';

type Centre = Common_GetNotificationCenterQuery;
export type NotificationItem = NonNullable<Centre['activityEvents']['edges'][number]['node']>;

const PAGE_SIZE = 10;
/** The most that one reload asks for. */
const LARGEST_RELOAD = 100;

/** Changes each item that is held, or drops it by giving nothing. */
const mapItems = (centre: Centre, change: (item: NotificationItem) => NotificationItem | undefined): Centre => ({
  ...centre,
  activityEvents: {
    ...centre.activityEvents,
    edges: centre.activityEvents.edges.flatMap((edge) => {
      // A missing node and a `change` that gives undefined both end as an empty array, which
      // `flatMap` removes along with the edge. `pageInfo` is left alone, so paging goes on from
      // the same cursor.
      const node = edge.node && change(edge.node);
      return node ? { ...edge, node } : [];
    }),
  },
});

/** The member's own notifications, loaded by the page, and what can be done with them. */
export function useNotifications({ excludeEventTypes }: { excludeEventTypes?: ActivityEventType[] } = {}) {
  // The memo holds for as long as the caller passes the same array. A new array on each render
  // would give new variables each time.
  const variables = useMemo(() => ({ first: PAGE_SIZE, excludeEventTypes }), [excludeEventTypes]);
  const client = useApolloClient();
  // The first page alone would take the others away from a list that opens again.
  const [hasPages] = useState(() => {
    // Read once, on mount, from the cache alone. Ten held edges are just the first page and give
    // false; twenty give true.
    const held = client.readQuery({ query: GET_NOTIFICATION_CENTER, variables });
    return (held?.activityEvents.edges.length ?? 0) > PAGE_SIZE;
  });
  // With further pages held, the cache is shown as it is and the effect below does the reloading
  // at the right size.
  const fetchPolicy = hasPages ? 'cache-first' : 'cache-and-network';
  const centre = useQueryAsIs(GET_NOTIFICATION_CENTER, { variables, fetchPolicy });
  const { data, fetchMore, updateQuery } = centre;
  const pageInfo = data?.activityEvents.pageInfo;

  const notifications = useMemo(() => data?.activityEvents.edges.flatMap(({ node }) => node ?? []) ?? [], [data]);
  const groups = useMemo(() => {
    // Pinned items belong to neither the unread nor the read group, so an unread pinned item alone
    // doesn't make `hasUnreadNotifications` true.
    const unpinned = notifications.filter(({ isPinned }) => !isPinned);
    return {
      pinnedNotifications: notifications.filter(({ isPinned }) => isPinned),
      unreadNotifications: unpinned.filter(({ readAt }) => !readAt),
      readNotifications: unpinned.filter(({ readAt }) => readAt),
    };
  }, [notifications]);

  // A ref changes at once, whereas state would still read false for a second call made before the
  // next render.
  const isPageInFlight = useRef(false);
  const isPageAwaited = useRef(false);
  const isReloading = centre.isNetworkRequestInFlight;
  const [hasNextPageFailed, setHasNextPageFailed] = useState(false);
  const [isLoadingNextPage, requestNextPage] = useLoading(async () => {
    if (isPageInFlight.current) return;
    // Set on each request that gets this far, so the call made by `resume` also clears it and the
    // wait can't repeat itself.
    isPageAwaited.current = isReloading;
    if (isReloading || !pageInfo?.hasNextPage) return;
    isPageInFlight.current = true;
    setHasNextPageFailed(false);
    try {
      // Spreading `variables` keeps later pages at ten items, even after a larger reload, whose
      // `endCursor` they continue from.
      await fetchMore({
        variables: { ...variables, afterCursor: pageInfo.endCursor },
        updateQuery: (held, { fetchMoreResult }) => ({
          ...held,
          activityEvents: mergeNextRelayPage(fetchMoreResult.activityEvents)(held.activityEvents),
        }),
      });
    } catch {
      // The error ends here and shows as a flag, which stays up until the next attempt begins.
      setHasNextPageFailed(true);
    } finally {
      isPageInFlight.current = false;
    }
  });

  // A list asks once when its end comes near, and that may be while the first page loads again.
  const resume = useEffectEvent(() => {
    if (isPageAwaited.current) void requestNextPage();
  });
  // Acts when a reload ends, whether it succeeded or failed. On a mount without a request it finds
  // nothing awaited and does nothing.
  useEffect(() => {
    if (!isReloading) resume();
  }, [isReloading]);

  /** Asks for as many as are shown, so that the list keeps its place. */
  const refetch = useStableCallback(async () => {
    // No items ask for 10, 35 ask for 35, and 140 ask for 100.
    const first = Math.min(Math.max(notifications.length, PAGE_SIZE), LARGEST_RELOAD);
    if (first === PAGE_SIZE) return centre.refetch();
    // The screen watches the query under `first: 10`, and an answer for `first: 35` would be
    // cached apart from it. So it bypasses the cache and is then written into the watched query by
    // `updateQuery`. Without data, the old list stays.
    const fresh = await client.query({
      query: GET_NOTIFICATION_CENTER,
      variables: { ...variables, first },
      fetchPolicy: 'no-cache',
    });
    if (fresh.data) updateQuery(() => fresh.data);
  });
  useReloadOn('anything', refetch);
  // Makes up for the request that 'cache-first' leaves out. If it fails, the held pages remain on
  // screen.
  useEffect(() => {
    if (hasPages) refetch().catch(noop);
  }, [hasPages, refetch]);

  const hasUnreadNotifications = groups.unreadNotifications.length > 0;
  const hasNextPage = pageInfo?.hasNextPage ?? false;
  // Once all are read, the pages that are still to come are too.
  const [areOthersRead, setAreOthersRead] = useState(false);
  const [isLoadingMarkAllAsRead, markAllAsRead] = useLoading(useWrite(MARK_ALL_AS_READ_MUTATION));
  const [isLoadingClearAll, clearAll] = useLoading(useWrite(CLEAR_ALL_ACTIVITIES_MUTATION));
  const markAsRead = useWrite(MARK_ACTIVITY_AS_READ_MUTATION);
  const dismissActivity = useWrite(DISMISS_ACTIVITY_MUTATION);

  // Returning undefined makes Apollo leave the cache untouched, which is what happens when it
  // can't supply the complete result.
  const changeItems = (change: (item: NotificationItem) => NotificationItem | undefined) =>
    updateQuery((_held, { complete, previousData }) => (complete ? mapItems(previousData, change) : undefined));

  return {
    ...groups,
    notifications,
    notificationsCount: notifications.length,
    hasUnreadNotifications,
    hasNextPage,
    hasNextPageFailed,
    isLoadingNextPage,
    loading: centre.isLoadingInitialData,
    error: centre.error,
    refetch,
    requestNextPage,
    canMarkAllAsRead: hasUnreadNotifications || (hasNextPage && !areOthersRead),
    isLoadingMarkAllAsRead,
    async markAllAsRead() {
      // A write that rejects stops here, before any item is changed, and the caller gets the
      // error.
      await markAllAsRead({ first: notifications.length });
      // All were marked, but of a long list the server names only the first.
      const readAt = new Date().toISOString();
      // Items that already have a time keep it, including those whose time came with the answer.
      changeItems((item) => ({ ...item, readAt: item.readAt ?? readAt }));
      setAreOthersRead(true);
    },
    canClearAll: hasNextPage || notifications.length > groups.pinnedNotifications.length,
    isLoadingClearAll,
    /** Pinned ones stay. */
    async clearAll() {
      await clearAll({});
      changeItems((item) => (item.isPinned ? item : undefined));
    },
    // Edits no held item itself: the new `readAt` comes with the mutation's answer, which selects
    // it next to the `id`.
    markAsRead: (id: string) => markAsRead({ id }),
    async dismissActivity(id: string) {
      const { node } = await dismissActivity({ id });
      // Without a node in the answer, the item stays in the list.
      if (node) changeItems((item) => (item.id === node.id ? undefined : item));
    },
  };
}
