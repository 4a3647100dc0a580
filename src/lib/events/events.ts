/*
 * Delivers events by name to the listeners registered for them, with a `WidgetCoordinator` told of
 * each emitted event before and after delivery. What the coordinator announces goes straight to
 * `callListeners`, so it isn't fed back into the coordinator. A route change is delivered a second
 * time under the name of its route.
 */
import {
  getRouteFocusEventName,
  NAVIGATION_ROUTE_CHANGE,
  type AppEvent,
  type EventListener,
  type EventName,
} from './eventNames';
import { WidgetCoordinator } from './WidgetCoordinator';

/** A synchronous bus: every listener has run by the time `emit` returns. */
export class Events {
  /**
   * Listeners with different payloads share this map, which `never` permits; `callListeners` casts
   * to match.
   */
  private readonly listeners = new Map<EventName, Set<(payload: never) => unknown>>();
  private readonly coordinator = new WidgetCoordinator((...event) => this.callListeners(...event));

  emit(...event: AppEvent) {
    const [name, payload] = event;
    this.coordinator.beforeEmit(...event);
    this.callListeners(...event);
    if (name === NAVIGATION_ROUTE_CHANGE) this.callListeners(getRouteFocusEventName(payload.routeName), {});
    this.coordinator.afterEmit(...event);
  }

  addListener<Name extends EventName>(name: Name, listener: EventListener<Name>) {
    // As a set, it calls a function added twice under one name only once, and one removal ends it.
    this.listeners.set(name, (this.listeners.get(name) ?? new Set()).add(listener));
  }

  removeListener<Name extends EventName>(name: Name, listener: EventListener<Name>) {
    this.listeners.get(name)?.delete(listener);
  }

  onRouteFocus(routeName: string, listener: () => unknown) {
    this.addListener(getRouteFocusEventName(routeName), listener);
  }

  offRouteFocus(routeName: string, listener: () => unknown) {
    this.removeListener(getRouteFocusEventName(routeName), listener);
  }

  /** When all of the dashboard's widgets last had finished loading. */
  getWidgetsReadyTimestamp() {
    return this.coordinator.getWidgetsReadyTimestamp();
  }

  private callListeners(...[name, payload]: AppEvent) {
    // Runs over a copy, so a listener added during delivery waits for the next event.
    for (const listener of [...(this.listeners.get(name) ?? [])]) listener(payload as never);
  }
}

export const events = new Events();

export const getWidgetsReadyTimestamp = () => events.getWidgetsReadyTimestamp();
