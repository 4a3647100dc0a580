import { getSegmentAnonymousIdAsync } from '@/lib/analytics/analytics';
import { getSystemAppearance } from '@/platform/appearance';
import { registerWidgetTaskHandler } from '@/platform/homeScreenWidgets';
import { waitForStoreRehydration } from '@/screens/homeScreenWidgets/waitForStoreRehydration';
import { setSystemUiTheme } from '@/state/nonPersistentUi/slice';
import { store } from './store';

/**
 * Android runs these without a screen, also in a process that it has started for them. They need the stored state, but
 * are no start of the app: nothing is reported as opened, and no lock is asked for.
 */
export function takeWidgetTasks(): void {
  registerWidgetTaskHandler(async (event) => {
    await Promise.all([waitForStoreRehydration(), getSegmentAnonymousIdAsync()]);
    // The widgets take on the theme as it is when their code loads.
    store.dispatch(setSystemUiTheme(getSystemAppearance()));
    const { widgetTaskHandler } = await import('@/screens/homeScreenWidgets/widgetTaskHandler');
    await widgetTaskHandler(event);
  });
}
