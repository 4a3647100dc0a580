import type { WidgetTaskEvent } from './types';
import { captureWidgetApiError } from './widgetErrors';
import { widgetKinds } from './widgetKinds';
import { isValidWidgetName } from './widgetNames';

/** What Android asks of a placed widget. It runs without a screen. */
export async function widgetTaskHandler(event: WidgetTaskEvent): Promise<void> {
  const { widgetId, widgetName } = event.widgetInfo;
  if (!isValidWidgetName(widgetName)) return;
  try {
    await widgetKinds[widgetName].handlers[event.widgetAction]?.(event);
  } catch (cause) {
    captureWidgetApiError({ widgetId, widgetName, context: event.widgetAction, options: { cause } });
  }
}
