import { AppStateStatus } from '@/platform/appState';
import { requestWidgetUpdate } from '@/platform/homeScreenWidgets';
import { getAppState } from '@/state/appState/selectors';
import { getStore } from '@/state/storeRef';
import { captureWidgetApiError } from './widgetErrors';
import { widgetKinds } from './widgetKinds';
import { WIDGET_NAMES, type WidgetName } from './widgetNames';
import { getAllWidgetSettings } from './widgetSettings';

/** Draws the placed widgets of these names anew, also while the app is in the background. */
export async function redrawWidgets(names: readonly WidgetName[] = WIDGET_NAMES): Promise<void> {
  const placed = Object.values(await getAllWidgetSettings(false));
  for (const widgetName of names) {
    if (!placed.some((settings) => settings.widgetName === widgetName)) continue;
    requestWidgetUpdate({ widgetName, renderWidget: widgetKinds[widgetName].render }).catch((cause: unknown) =>
      captureWidgetApiError({ widgetId: '', widgetName, context: 'redrawWidgets', options: { cause } }),
    );
  }
}

/** The same for what has changed in the app, while someone is using it. */
export async function updateAndroidWidgets(names?: readonly WidgetName[]): Promise<void> {
  if (getAppState(getStore().getState()) === AppStateStatus.Active) await redrawWidgets(names);
}
