/*
 * Previews the investments widget at the fixed debug size, with the default benchmark in its
 * record.
 */
import { DebugWidget, type DebugWidgetProps } from '../DebugWidget';
import { DEBUG_WIDGET_HEIGHT, DEBUG_WIDGET_WIDTH } from '../previewSizes';
import { WIDGET_DEFAULT_BENCHMARK_TICKER } from './investmentsData';
import { investmentsWidget } from './investmentsKind';

const RECORD = {
  widgetId: 'debug-investments-1',
  widgetName: 'Investments',
  benchmark: WIDGET_DEFAULT_BENCHMARK_TICKER,
} as const;

/**
 * The fixed props come after the spread, so a caller cannot replace them.
 */
export const InvestmentsDebugWidget = (props: DebugWidgetProps) => (
  <DebugWidget
    {...props}
    widget={investmentsWidget}
    record={RECORD}
    width={DEBUG_WIDGET_WIDTH}
    height={DEBUG_WIDGET_HEIGHT}
  />
);
