import * as Notifications from 'expo-notifications';

import { isAndroid } from './device';

/** As Apple's or Google's own service issued it. `type` is "ios" or "android". */
export type DevicePushToken = { type: string; value: string };

/** The data that a notification carries. It comes from outside, so nothing about it is certain. */
export type PushData = Record<string, unknown>;

export interface Push {
  /** From now on, notifications also show while the app is in front. */
  showInForeground(): void;
  /** Android shows nothing without a channel. */
  createChannel(): Promise<void>;
  isPermitted(): Promise<boolean>;
  /** The system asks the person, unless they have answered before. */
  requestPermission(): Promise<boolean>;
  /** `null` where nothing can be pushed to. */
  getToken(): Promise<DevicePushToken | null>;
  onToken(listener: (token: DevicePushToken) => void): void;
  onTap(listener: (data: PushData) => void): void;
  /** The tap that launched the app, if one did. */
  getLaunchTap(): PushData | null;
  clearBadge(): Promise<void>;
}

const toToken = ({ type, data }: Notifications.DevicePushToken) => ({ type, value: String(data) });

function toData({ notification: { request } }: Notifications.NotificationResponse): PushData {
  const pushed = request.trigger && 'payload' in request.trigger ? request.trigger.payload : undefined;
  return pushed ?? request.content.data ?? {};
}

export const push: Push = {
  showInForeground: () =>
    Notifications.setNotificationHandler({
      handleNotification: () =>
        Promise.resolve({
          shouldShowBanner: true,
          shouldShowList: true,
          // Android draws no banner for a silent notification.
          shouldPlaySound: isAndroid,
          shouldSetBadge: false,
          priority: Notifications.AndroidNotificationPriority.HIGH,
        }),
    }),
  async createChannel() {
    if (!isAndroid) return;
    await Notifications.setNotificationChannelAsync('quorvan_notifications', {
      name: 'Quorvan Notifications',
      description: 'Default channel for notifications from Quorvan',
      importance: Notifications.AndroidImportance.HIGH,
      showBadge: true,
    });
  },
  isPermitted: async () => (await Notifications.getPermissionsAsync()).granted,
  requestPermission: async () => (await Notifications.requestPermissionsAsync()).granted,
  getToken: async () => toToken(await Notifications.getDevicePushTokenAsync()),
  onToken: (listener) => void Notifications.addPushTokenListener((token) => listener(toToken(token))),
  onTap: (listener) => void Notifications.addNotificationResponseReceivedListener((tap) => listener(toData(tap))),
  getLaunchTap() {
    const tap = Notifications.getLastNotificationResponse();
    return tap ? toData(tap) : null;
  },
  clearBadge: async () => void (await Notifications.setBadgeCountAsync(0)),
};
