/*
 * Draws the two kinds of the budget widget for debugging by handing the shared definition, a fixed
 * record and a fixed size to DebugWidget. The fixed props come after the spread, so a caller can't
 * override them.
 */
import { DebugWidget, type DebugWidgetProps } from '../DebugWidget';
import {
  DEBUG_SMALL_WIDGET_HEIGHT,
  DEBUG_SMALL_WIDGET_WIDTH,
  DEBUG_WIDGET_HEIGHT,
  DEBUG_WIDGET_WIDTH,
} from '../previewSizes';
import { budgetWidget } from './budgetKind';

/** Both previews show the same line. */
const RECORD = { widgetId: 'debug-budget-1', widgetName: 'Budget', categoryId: '', categoryName: '' } as const;

export const BudgetDebugWidget = (props: DebugWidgetProps) => (
  <DebugWidget
    {...props}
    widget={budgetWidget}
    record={RECORD}
    width={DEBUG_WIDGET_WIDTH}
    height={DEBUG_WIDGET_HEIGHT}
  />
);

/**
 * The record is named 'Budget', so the small kind has to be asked for by name.
 */
export const BudgetSmallDebugWidget = (props: DebugWidgetProps) => (
  <DebugWidget
    {...props}
    widget={budgetWidget}
    record={RECORD}
    widgetName="BudgetSmall"
    width={DEBUG_SMALL_WIDGET_WIDTH}
    height={DEBUG_SMALL_WIDGET_HEIGHT}
  />
);
