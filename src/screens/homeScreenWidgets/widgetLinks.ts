/*
 * Builds the links that widgets open and hands them to the system. Paths are put behind one base,
 * which is settled once, when the module loads. A link that can't be opened is reported and not
 * thrown, so callers need no catch of their own.
 */
import { settings } from '@/lib/settings';
import { appScheme } from '@/platform/appInfo';
import { openWithSystem } from '@/platform/urlOpener';
import { captureWidgetFailedToOpenURLError } from './widgetErrors';

/** Android hands the app only what it is declared for: an https address of ours, or its own scheme. */
const LINK_BASE =
  settings.hasWebApp && settings.webAppUrl.startsWith('https://')
    ? `${settings.webAppUrl}/links`
    : `${appScheme}://links`;

/**
 * The path must bring its own leading slash, since none is added here.
 */
export const createWidgetDeepLink = (path: string) => `${LINK_BASE}${path}`;

export function createWidgetConfigDeepLink(widgetId: string, widgetName: string) {
  const path = `/settings/widget-configuration/${widgetId}/${widgetName}`;
  return { path, url: createWidgetDeepLink(path) };
}

export async function widgetOpenUrl(url: string): Promise<void> {
  try {
    // Awaited, so that a rejection lands in the catch below and not with the caller.
    await openWithSystem(url);
  } catch (cause) {
    captureWidgetFailedToOpenURLError({ widgetId: '', widgetName: '', context: 'widgetOpenUrl', options: { cause } });
  }
}

export const openQuorvanApp = () => widgetOpenUrl(createWidgetDeepLink('/dashboard'));
