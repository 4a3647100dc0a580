/*
 * Registers the device's push token with the server and follows taps on notifications. Tokens and
 * taps can each arrive by a direct query and by a listener, and both ways end in `registerToken`
 * or `handleTap`, where the last value seen is remembered so that a repeat is dropped. Platform
 * calls that may fail go through `attempt`, which reports the failure and lets the next step run.
 */
import { noop } from 'es-toolkit';
import { track } from '@/lib/analytics/analytics';
import { captureException } from '@/lib/errors/errorService';
import { apiGroups } from '@/lib/rest/apiGroups';
import { settings } from '@/lib/settings';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { reportOpenedNotification } from '@/navigation/links/reportOpenedNotification';
import { push, type DevicePushToken, type PushData } from '@/platform/push';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { PushNotificationEventNames } from '@common/constants/analytics';
import { PLATFORM_PUSH, PLATFORM_VENDOR_APPLE, PLATFORM_VENDOR_GOOGLE } from '@common/constants/notifications';

type PushNotificationPayload = Partial<Record<'id' | 'notificationId' | 'type' | 'url' | 'link', string>>;

// The platform may hand over one token, or one tap, by two ways at once.
let lastTokenSent: string | undefined;
let lastTapId: string | undefined;

/** Gives nothing when the platform fails, which is reported under `failure`. */
async function attempt<Result>(failure: string, operation: () => Result | Promise<Result>) {
  // The `await` has to stand inside the `try`: returning the bare promise would let its rejection
  // pass by the `catch`.
  try {
    return await operation();
  } catch (cause) {
    captureException(new Error(failure, { cause }));
    return undefined;
  }
}

function registerToken({ type, value }: DevicePushToken) {
  // While signed out the token isn't noted either, so the same one can still be sent after a
  // login.
  if (value === lastTokenSent || !getUserIsLoggedIn(getStore().getState())) return;
  // Noted before the request starts, so a second arrival in the meantime is dropped.
  lastTokenSent = value;
  const vendor = type === 'ios' ? PLATFORM_VENDOR_APPLE : PLATFORM_VENDOR_GOOGLE;
  apiGroups.notification.createDevice({ platform: PLATFORM_PUSH, platform_vendor: vendor, token: value }).catch(noop);
}

function readText(data: PushData, key: keyof PushNotificationPayload) {
  // A numeric 7 becomes '7', which lets ids be compared as text. Objects, booleans and missing
  // values give undefined.
  const value = data[key];
  return typeof value === 'string' || typeof value === 'number' ? String(value) : undefined;
}

function handleTap(data: PushData) {
  const id = readText(data, 'id');
  // A tap without an id can't be recognised as a repeat, so it is handled each time and not
  // reported as opened.
  if (id) {
    if (id === lastTapId) return;
    lastTapId = id;
  }

  // `||` also passes over an empty `url` and takes `link` instead.
  const url = readText(data, 'url') || readText(data, 'link');
  track(PushNotificationEventNames.PushNotificationOpened, {
    id,
    notificationId: readText(data, 'notificationId'),
    type: readText(data, 'type'),
    url,
  });
  if (id) reportOpenedNotification(id);
  if (url) handleDeepLink(url);
}

/**
 * A failed check gives undefined, which `!!` turns into "not permitted".
 */
const checkPermissions = async () =>
  !!(await attempt('Failed to check notifications permissions', () => push.isPermitted()));

const requestPermissions = async () =>
  !!(await attempt('Failed to request notifications permissions', () => push.requestPermission()));

async function fetchAndRegisterDevicePushToken() {
  if (!settings.isPushOn) return;
  const token = await attempt('Failed to get device push token', () => push.getToken());
  if (token) registerToken(token);
}

async function registerIfPermitted() {
  if (await checkPermissions()) await fetchAndRegisterDevicePushToken();
}

/** The app's side of push notifications. No operation rejects. */
export const notifications = {
  /** Once for each launch, when the stored sign-in is back. */
  async configure() {
    await attempt('Failed to set Android notification channel', () => push.createChannel());
    // Both listeners are set before the launch tap is read, so a tap that comes in meanwhile isn't
    // missed. If it comes both ways, its id stops the second.
    push.onToken(registerToken);
    push.onTap(handleTap);
    const launchTap = await attempt('Failed to check initial notification', () => push.getLaunchTap());
    if (launchTap) handleTap(launchTap);
    await registerIfPermitted();
  },

  /** The server ties a token to one sign-in, so each new one sends it again. */
  registerAfresh() {
    // Must come before registering, or `registerToken` would drop an unchanged token.
    lastTokenSent = undefined;
    return registerIfPermitted();
  },

  fetchAndRegisterDevicePushToken,
  checkPermissions,
  requestPermissions,
  clearNotificationsBadge: () => void push.clearBadge().catch(noop),
};
