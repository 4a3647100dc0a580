import { AppStateStatus } from '@/platform/appState';
import { requestWidgetUpdate } from '@/platform/homeScreenWidgets';
import { getAppState } from '@/state/appState/selectors';
import { getStore } from '@/state/storeRef';
import { captureWidgetApiError } from './widgetErrors';
import { WIDGET_NAMES, type WidgetName } from './widgetNames';
import { getAllWidgetSettings } from './widgetSettings';

/** Draws the placed widgets of these names anew, also while the app is in the background. */
export async function redrawWidgets(names: readonly WidgetName[] = WIDGET_NAMES): Promise<void> {
  const stored = Object.values(await getAllWidgetSettings(false));
  const placed = names.filter((name) => stored.some(({ widgetName }) => widgetName === name));
  if (placed.length === 0) return;
  // Most people have none, so their app starts without the layouts.
  const { widgetKinds } = await import('./widgetKinds');
  for (const widgetName of placed) {
    requestWidgetUpdate({ widgetName, renderWidget: widgetKinds[widgetName].render }).catch((cause: unknown) =>
      captureWidgetApiError({ widgetId: '', widgetName, context: 'redrawWidgets', options: { cause } }),
    );
  }
}

/** The same for what has changed in the app, while someone is using it. */
export async function updateAndroidWidgets(names?: readonly WidgetName[]): Promise<void> {
  if (getAppState(getStore().getState()) === AppStateStatus.Active) await redrawWidgets(names);
}
