import { onChanges } from '@/lib/graphQl/changes';
import type { Topic } from '@common/rules/topics';
import { onLayerEvent } from '@/navigation/layer/events';
import { AppStateStatus } from '@/platform/appState';
import { deleteWidgetPictures } from '@/platform/homeScreenWidgets';
import { WidgetConfig } from '@/platform/widgetConfig';
import { onAppStart, onAppStatus, onLogin, onLogout } from '@/state/listeners';
import { fetchAndSaveWidgetConfig } from './fetchAndSaveWidgetConfig';
import { redrawWidgets, updateAndroidWidgets } from './updateAndroidWidgets';
import { WIDGET_NAMES, type WidgetName } from './widgetNames';

/** The widgets that show what a main screen shows. */
const WIDGETS_BY_SCREEN: Partial<Record<string, WidgetName[]>> = {
  Budget: ['Budget', 'BudgetSmall'],
  Investments: ['Investments'],
};

/** What each widget sums up or lists. */
const TOPICS: Partial<Record<WidgetName, readonly Topic[]>> = {
  Budget: ['budget', 'categories', 'transactions', 'goals'],
  BudgetSmall: ['budget', 'categories', 'transactions', 'goals'],
  Transactions: ['transactions', 'categories', 'merchants'],
  Investments: ['investments'],
};

/** Redraws the widgets that a change concerns, whoever made it. */
export const followChanges = () =>
  onChanges((changes) => {
    const changed = changes.flatMap(({ topics }) => topics);
    const names = WIDGET_NAMES.filter((name) => TOPICS[name]?.some((topic) => changed.includes(topic)));
    if (names.length > 0) void updateAndroidWidgets(names);
  });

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
  followChanges();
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
