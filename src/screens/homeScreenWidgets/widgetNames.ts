import { captureWidgetInvalidNameError } from './widgetErrors';

/** As Android declares them: the names in `app.config.js`. */
export const WIDGET_NAMES = ['Budget', 'BudgetSmall', 'Transactions', 'Investments', 'ScanReceipt'] as const;
export type WidgetName = (typeof WIDGET_NAMES)[number];

export const isWidgetName = (name: string, names: readonly WidgetName[]): name is WidgetName =>
  names.some((known) => known === name);

/** Reports a name that no widget has. */
export function isValidWidgetName(name: string): name is WidgetName {
  if (isWidgetName(name, WIDGET_NAMES)) return true;
  captureWidgetInvalidNameError({ widgetId: '', widgetName: name, context: 'isValidWidgetName' });
  return false;
}
