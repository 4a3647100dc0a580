/*
 * Shows the transactions widget through the shared debug frame, at the debug preview size and with
 * a fixed record in place of stored settings.
 */
import { DebugWidget, type DebugWidgetProps } from '../DebugWidget';
import { DEBUG_WIDGET_HEIGHT, DEBUG_WIDGET_WIDTH } from '../previewSizes';
import { TRANSACTIONS_WIDGET_DEFAULT_FILTER } from './transactionsData';
import { transactionsWidget } from './transactionsKind';

/**
 * The category id starts empty, as in the kind's own initial settings.
 */
const RECORD = {
  widgetId: 'debug-transactions-1',
  widgetName: 'Transactions',
  filter: TRANSACTIONS_WIDGET_DEFAULT_FILTER,
  uncategorizedCategoryId: '',
} as const;

export const TransactionsDebugWidget = (props: DebugWidgetProps) => (
  <DebugWidget
    {...props}
    widget={transactionsWidget}
    record={RECORD}
    width={DEBUG_WIDGET_WIDTH}
    height={DEBUG_WIDGET_HEIGHT}
  />
);
