/*
 * Sends the analytics events of a widget's life: added, removed, reconfigured and pressed. Every
 * event must name the widget and its id, and may carry further properties.
 */
import { AndroidWidgetEventNames } from '@common/constants/analytics';
import { track, type EventProperties } from '@/lib/analytics/analytics';

type WidgetProperties = EventProperties & { widgetId: string; widgetName: string };

export const trackWidgetAdded = (properties: WidgetProperties) =>
  track(AndroidWidgetEventNames.AndroidWidgetAdded, properties);

export const trackWidgetRemoved = (properties: WidgetProperties) =>
  track(AndroidWidgetEventNames.AndroidWidgetRemoved, properties);

export const trackWidgetSettingsUpdated = (properties: WidgetProperties) =>
  track(AndroidWidgetEventNames.AndroidWidgetSettingsUpdated, properties);

/**
 * A press must also say which link it led to.
 */
export const trackWidgetPress = (properties: WidgetProperties & { linkUrl: string }) =>
  track(AndroidWidgetEventNames.AndroidWidgetPressed, properties);
