import type { Feature } from '@/app/feature';
import { isAndroid, isWeb } from '@/platform/device';
import * as routes from './routes';

/** A browser has no home screen, and never loads the code for one. */
async function addListeners() {
  if (isWeb) return;
  const { keepAndroidWidgetsFresh, keepIosWidgetsFresh } = await import('./keepWidgetsFresh');
  if (isAndroid) keepAndroidWidgetsFresh();
  else keepIosWidgetsFresh();
}

export const homeScreenWidgets = { routes, addListeners } satisfies Feature;
