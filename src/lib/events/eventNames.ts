/*
 * Ties event names to payload types, so that emitters and listeners are checked against one table.
 * `EventPayloads` is that table: the name type takes its keys, the listener type looks up one
 * payload, and `AppEvent` turns it into a union of pairs.
 */
import type { DashboardWidgetName } from '@common/constants/dashboard';

export const NAVIGATION_ROUTE_CHANGE = 'NAVIGATION_ROUTE_CHANGE';
export const DASHBOARD_REFRESH = 'DASHBOARD_REFRESH';
export const WIDGET_REFRESH_STARTED = 'WIDGET_REFRESH_STARTED';
export const WIDGET_REFRESH_COMPLETED = 'WIDGET_REFRESH_COMPLETED';
export const WIDGET_UNMOUNTED = 'WIDGET_UNMOUNTED';
export const ALL_WIDGETS_READY = 'ALL_WIDGETS_READY';
export const SAVINGS_GOAL_ADDED = 'SAVINGS_GOAL_ADDED';

/**
 * "Budget" gives "ROUTE_FOCUS--Budget". `as const` keeps the template type, without which the
 * result would be a plain string and no valid `EventName`.
 */
export const getRouteFocusEventName = (routeName: string) => `ROUTE_FOCUS--${routeName}` as const;

/**
 * Accepts `{}` but no object with a property.
 */
type NoPayload = Record<string, never>;
type WidgetPayload = { widgetName: DashboardWidgetName };

interface EventPayloads {
  [NAVIGATION_ROUTE_CHANGE]: { routeName: string };
  [DASHBOARD_REFRESH]: { showLoading?: boolean };
  [WIDGET_REFRESH_STARTED]: WidgetPayload;
  [WIDGET_REFRESH_COMPLETED]: WidgetPayload;
  [WIDGET_UNMOUNTED]: WidgetPayload;
  [ALL_WIDGETS_READY]: NoPayload;
  [SAVINGS_GOAL_ADDED]: { goalId: string };
  [routeFocus: `ROUTE_FOCUS--${string}`]: NoPayload;
}

export type EventName = keyof EventPayloads;
export type EventListener<Name extends EventName> = (payload: EventPayloads[Name]) => unknown;

/** A name with its payload, so that testing the name narrows the payload. */
export type AppEvent = { [Name in EventName]: [name: Name, payload: EventPayloads[Name]] }[EventName];
