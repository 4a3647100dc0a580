/*
 * Shows the notifications in up to three bands, with actions on single items and a footer that
 * acts on all of them. Items and writes come from `useNotifications`, while `useSteadyBands`
 * decides under which heading an item stands and keeps it there when its read state changes. A
 * press goes through `open`, which tracks it, marks the item as read and then shows a modal or
 * leaves for the item's link. Opening the screen also clears the badge and, outside a demo
 * household, tells the server that the activity was checked.
 */
import { noop } from 'es-toolkit';
import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { QelButton } from '@/components/qel/QelButton';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';
import { followLink } from '@/navigation/links/followLink';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch } from '@/state/hooks';
import { ActivityEventType, Common_CheckActivityMutationDocument } from '@common/generated/graphql';
import { NotificationSettingsScreenRoute } from '../routes';
import { clearNotificationBadgeNumber } from '../thunks';
import { getNotificationCenterEventName } from './getNotificationCenterEventName';
import { Notification } from './Notification';
import { useNotifications, type NotificationItem } from './useNotifications';
import { useSteadyBands, type Band } from './useSteadyBands';

/** Whoever opens the list has seen that there is something new. */
function useSeenOnOpening({ isDemoHousehold }: { isDemoHousehold: boolean }) {
  const dispatch = useDispatch();
  const checkActivity = useWrite(Common_CheckActivityMutationDocument);
  // As an effect event this reads the current values without being a dependency, which lets the
  // effect below keep an empty list and run on mount alone. The demo flag therefore counts as it
  // stands at that moment.
  const tell = useEffectEvent(() => {
    void dispatch(clearNotificationBadgeNumber());
    if (!isDemoHousehold) checkActivity({}).catch(noop);
  });
  useEffect(() => tell(), []);
}

/**
 * The order here is the order on screen. The titles double as the values that `bands` holds, so a
 * heading can't be reworded here without changing `Band` and `assignBands` too.
 */
const BANDS: readonly Band[] = ['Needs your attention', 'New', 'Earlier'];

export function NotificationsScreen() {
  const { push, goBack, showModalByName } = useNavigation();
  const list = useNotifications();
  // An error takes over the screen only while no item is held. With one or more, the expression is
  // false and a failed reload leaves the list readable.
  const { screenError } = useScreenRetry({ error: list.notificationsCount === 0 && list.error, retryFn: list.refetch });
  // Looking around in a demo household must not end in the alert that follows each refused write.
  const { isDemoHousehold } = useDemoHousehold();
  useSeenOnOpening({ isDemoHousehold });
  const { bands, sortAnew } = useSteadyBands(list.notifications);

  const openSettings = () => push(NotificationSettingsScreenRoute);

  // `isItemSelected` tells a press on the item from a press on its action. An item labelled
  // 'Reconnect' has its main press counted as the action, so `open` gets false; without a label
  // the same press selects the item and gives true.
  function open(item: NotificationItem, isItemSelected: boolean) {
    const { id, eventType, eventData, isPinned, readAt, action, secondaryUrl } = item;
    track(getNotificationCenterEventName(isPinned, isItemSelected), { eventType });
    // Not worth a word: the item stays unread, and the next press tries again.
    if (!readAt && !isDemoHousehold) list.markAsRead(id).catch(noop);

    // Returns before `goBack`, so the list stays open beneath the modal, and any link of the item
    // is ignored.
    if (eventType === ActivityEventType.NET_WORTH_MILESTONE) {
      return showModalByName('NetWorthMilestone', { activityId: id, eventData });
    }
    // With `action` '/a' and `secondaryUrl` '/b', selecting the item leads to '/b' and its
    // labelled action to '/a'. Without a `secondaryUrl` both lead to '/a'.
    const link = (isItemSelected && secondaryUrl) || action;
    if (!link) return;
    // The list closes before the link is followed. The other way round, going back could take away
    // the page that the link has just opened.
    goBack();
    followLink(link);
  }

  // Each item has a band by now, because `assignBands` covers the whole list in the same render.
  // Bands without items are dropped, so no heading stands alone and an empty list has no sections
  // at all.
  const sections = BANDS.map((title) => ({
    title,
    data: list.notifications.filter(({ id }) => bands.get(id) === title),
  })).filter(({ data }) => data.length > 0);

  // A failed page withholds `hasNextPage`, which leaves the retry in the list's footer as the way
  // on. `sortAnew` must wait for `markAllAsRead`: by then the held items have a `readAt`, so the
  // unpinned ones move to 'Earlier', whereas sorting sooner would put them under 'New' again.
  return (
    <Screen screenError={screenError}>
      <CloseBar
        title="Notifications"
        action={{ icon: 'settings', accessibilityLabel: 'Notification settings', onPress: openSettings }}
      />
      {list.loading ? (
        <PageSkeleton shape="list" />
      ) : (
        <SectionList<NotificationItem, (typeof sections)[number]>
          sections={sections}
          keyExtractor={({ id }) => id}
          stickySectionHeadersEnabled={false}
          hasNextPage={list.hasNextPage && !list.hasNextPageFailed}
          onRequestNextPage={() => void list.requestNextPage()}
          renderSectionHeader={({ section }) => <ListBand title={section.title} />}
          renderItem={({ item }) => (
            <Notification
              data={item}
              onPress={() => open(item, !item.actionLabel)}
              onPressSecondary={() => open(item, true)}
              onDismiss={() => void list.dismissActivity(item.id).catch(alertFailedWrite)}
            />
          )}
          ListEmptyComponent={
            <Empty
              icon="bell"
              title="Nothing new"
              subtitle="When something needs your attention, you'll find it here."
              buttonTitle="Choose notifications"
              onPressButton={openSettings}
            />
          }
          ListFooterComponent={
            <>
              {list.isLoadingNextPage && <LoadingArea />}
              {list.hasNextPageFailed && <InlineError onRetry={list.requestNextPage} />}
            </>
          }
        />
      )}
      {list.notificationsCount > 0 && (
        <ScreenFooter innerClassName="w-full max-w-form flex-row gap-sm self-center p-default">
          <View className="grow">
            <QelButton
              disabled={!list.canMarkAllAsRead || list.isLoadingMarkAllAsRead}
              isLoading={list.isLoadingMarkAllAsRead}
              onPress={() => void list.markAllAsRead().then(sortAnew).catch(alertFailedWrite)}
            >
              Mark all as read
            </QelButton>
          </View>
          <View className="grow">
            <QelButton
              disabled={!list.canClearAll || list.isLoadingClearAll}
              isLoading={list.isLoadingClearAll}
              onPress={() => void list.clearAll().catch(alertFailedWrite)}
            >
              Clear all
            </QelButton>
          </View>
        </ScreenFooter>
      )}
    </Screen>
  );
}
