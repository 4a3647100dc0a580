import { NotificationCenterEventNames as Events } from '@common/constants/analytics';

/** The item itself was selected, or else its action. */
export function getNotificationCenterEventName(isPinned: boolean, isItemSelected: boolean) {
  if (!isPinned) return Events.NotificationCenterUnpinnedItemSelected;
  return isItemSelected ? Events.NotificationCenterPinnedItemSelected : Events.NotificationCenterPinnedItemActioned;
}
