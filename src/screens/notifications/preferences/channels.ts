/*
 * Holds the channels in the order in which their switches are shown, and works out from a
 * preference's fields whether it is on and whether it has amounts.
 */
import type { IconName } from '@/components/kit/media/Icon';
import { NOTIFICATION_SETTINGS } from '@common/copy/notificationSettings';
import type { NotificationPreference } from './groupAndSortNotifications';

type Channel = { field: 'inAppEnabled' | 'emailEnabled' | 'pushEnabled'; label: string; icon: IconName };

export const CHANNELS: Channel[] = [
  { field: 'inAppEnabled', label: NOTIFICATION_SETTINGS.inAppPlatformLabel, icon: 'bell' },
  { field: 'emailEnabled', label: NOTIFICATION_SETTINGS.emailPlatformLabel, icon: 'mail' },
  { field: 'pushEnabled', label: NOTIFICATION_SETTINGS.pushPlatformLabel, icon: 'smartphone' },
];

/**
 * One channel is enough, and null counts as off like false: inAppEnabled false, pushEnabled null
 * and emailEnabled true give true.
 */
export const isNotificationEnabled = (preference: NotificationPreference) =>
  CHANNELS.some(({ field }) => preference[field]);

/** Whether the type has amounts that a member can set. */
export const hasAmounts = ({ additionalPreferencesMeta }: NotificationPreference) =>
  Object.keys((additionalPreferencesMeta as object | null) ?? {}).length > 0;
