import { useEffect, useEffectEvent, useMemo, useState, type ReactElement } from 'react';
import { useOnRouteReturn } from '@/navigation/useOnRouteFocus';
import { WidgetPreview } from '@/platform/homeScreenWidgets';
import type { DataWidget } from './dataWidget';
import type { WidgetChoices } from './types';
import type { WidgetName } from './widgetNames';
import { getOrCreateWidgetSettings } from './widgetSettings';

export type DebugWidgetProps = {
  /** Called when the preview has stored what it shows. */
  onWidgetSettingsUpdate: () => void;
};

type Props = DebugWidgetProps & {
  widget: DataWidget;
  /** The preview's own record: an id that starts with "debug", its widget's name, and what it shows at first. */
  record: WidgetChoices & { widgetId: string; widgetName: WidgetName };
  /** The form to draw, if not the record's own. */
  widgetName?: WidgetName;
  width: number;
  height: number;
};

/** A widget with the household's own figures, inside a screen. */
export function DebugWidget({ onWidgetSettingsUpdate, widget, record, widgetName, width, height }: Props) {
  const [drawn, setDrawn] = useState<ReactElement>();

  async function load() {
    const { widgetId, widgetName: storedName, ...choices } = record;
    const settings = await getOrCreateWidgetSettings(widgetId, storedName, { width, height, ...choices });
    if (!settings) return;
    setDrawn(await widget.drawStored(settings, { width, height }, widgetName));
    onWidgetSettingsUpdate();
  }
  const loadFirst = useEffectEvent(load);
  useEffect(() => void loadFirst(), []);
  useOnRouteReturn(load);

  const name = widgetName ?? record.widgetName;
  const skeleton = useMemo(() => widget.drawLoading(name, { width, height }), [widget, name, width, height]);
  return <WidgetPreview tree={drawn ?? skeleton} width={width} height={height} />;
}
