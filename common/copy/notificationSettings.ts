export const NOTIFICATION_SETTINGS = {
  inAppTooltip: 'Toggle to show items in your Notifications Center in Quorvan.',
  pushTooltip:
    'Toggle to receive push notifications to your phone. Notifications from Quorvan must also be enabled in your device settings.',
  disabledToggleTooltip: 'Not available for this notification type',
  inAppPlatformLabel: 'Quorvan',
  emailPlatformLabel: 'Email',
  pushPlatformLabel: 'Push',
};

export const CUSTOMIZE_NOTIFICATIONS_TITLE = 'Customize notifications';

export const CUSTOMIZE_NOTIFICATIONS_SUBTITLE = 'Choose what you want to hear about, and where.';

/** Shorter subtitles by notification type. A row whose type has none shows the description that the server sends. */
export const NOTIFICATION_TYPE_SHORT_DESCRIPTION: Partial<Record<string, string>> = {};
