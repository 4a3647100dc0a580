import { onChanges } from '@/lib/graphQl/changes';
import { onLayerEvent } from '@/navigation/layer/events';
import { AppStateStatus } from '@/platform/appState';
import { deleteWidgetPictures } from '@/platform/homeScreenWidgets';
import { WidgetConfig } from '@/platform/widgetConfig';
import { onAppStart, onAppStatus, onLogin, onLogout } from '@/state/listeners';
import { fetchAndSaveWidgetConfig } from './fetchAndSaveWidgetConfig';
import { redrawWidgets, updateAndroidWidgets } from './updateAndroidWidgets';
import type { WidgetName } from './widgetNames';

const BUDGET_WIDGETS: WidgetName[] = ['Budget', 'BudgetSmall'];

/** The widgets that show what a main screen shows. */
const WIDGETS_BY_SCREEN: Partial<Record<string, WidgetName[]>> = {
  Budget: BUDGET_WIDGETS,
  Investments: ['Investments'],
};

export function keepAndroidWidgetsFresh(): void {
  onAppStart(() => updateAndroidWidgets());
  onLogin(() => updateAndroidWidgets());
  // Nothing of the household may stay on the home screen, wherever the app is by then.
  onLogout(() => deleteWidgetPictures());
  onLogout(() => redrawWidgets());
  onLayerEvent('didAppear', ({ componentName }) => {
    const names = WIDGETS_BY_SCREEN[componentName];
    if (names) void updateAndroidWidgets(names);
  });
  onChanges((changes) => {
    if (changes.some(({ topics }) => topics.includes('budget'))) void updateAndroidWidgets(BUDGET_WIDGETS);
  });
}

/** After these, a widget that counts what is to be reviewed or budgeted would be wrong. */
const MUTATIONS_SHOWN = ['bulkUpdateTransactions', 'updateBudgetSettings'];

export function keepIosWidgetsFresh(): void {
  const reload = () => WidgetConfig?.reloadWidgetsTimelines();
  Object.values(AppStateStatus).forEach((status) => onAppStatus(status, reload));
  onChanges((changes) => {
    if (changes.some(({ mutation = '' }) => MUTATIONS_SHOWN.includes(mutation))) reload();
  });

  onAppStart((_, { dispatch }) => dispatch(fetchAndSaveWidgetConfig()));
  onAppStatus(AppStateStatus.Active, (_, { dispatch }) => dispatch(fetchAndSaveWidgetConfig()));
}
