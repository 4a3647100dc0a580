import { noop } from 'es-toolkit';

import type { Push } from './push';

const hasNotifications = typeof Notification !== 'undefined';

/** A browser keeps a permission, but has no token that Apple's or Google's service could push to. */
export const push: Push = {
  showInForeground: noop,
  createChannel: () => Promise.resolve(),
  isPermitted: () => Promise.resolve(hasNotifications && Notification.permission === 'granted'),
  requestPermission: async () => hasNotifications && (await Notification.requestPermission()) === 'granted',
  getToken: () => Promise.resolve(null),
  onToken: noop,
  onTap: noop,
  getLaunchTap: () => null,
  clearBadge: () => Promise.resolve(),
};
