/*
 * Keeps a status for each widget it has heard of, and emits ALL_WIDGETS_READY when a completion
 * leaves none unfinished. The bus must pass the same event to `beforeEmit` ahead of its listeners
 * and to `afterEmit` behind them.
 */
import type { DashboardWidgetName } from '@common/constants/dashboard';
import {
  ALL_WIDGETS_READY,
  DASHBOARD_REFRESH,
  WIDGET_REFRESH_COMPLETED,
  WIDGET_REFRESH_STARTED,
  WIDGET_UNMOUNTED,
  type AppEvent,
} from './eventNames';

/** "expected": a refresh was asked for, and the widget hasn't begun it yet. */
type WidgetStatus = 'expected' | 'started' | 'completed';

/** Follows the loading of the dashboard's widgets, and announces when the last one has finished. */
export class WidgetCoordinator {
  private readonly widgetStatuses = new Map<DashboardWidgetName, WidgetStatus>();
  private readonly emit: (...event: AppEvent) => void;
  private widgetsReadyTimestamp?: number;

  constructor(emit: (...event: AppEvent) => void) {
    this.emit = emit;
  }

  beforeEmit(...[name, payload]: AppEvent) {
    if (name === DASHBOARD_REFRESH) {
      // Done before delivery, because a listener may start or even complete its refresh
      // synchronously, and a later reset would wipe that out. Widgets not yet in the map stay
      // unknown.
      for (const widgetName of this.widgetStatuses.keys()) this.widgetStatuses.set(widgetName, 'expected');
    }
    if (name === WIDGET_REFRESH_STARTED) this.widgetStatuses.set(payload.widgetName, 'started');
    if (name === WIDGET_UNMOUNTED) this.widgetStatuses.delete(payload.widgetName);
  }

  afterEmit(...[name, payload]: AppEvent) {
    if (name !== WIDGET_REFRESH_COMPLETED) return;
    this.widgetStatuses.set(payload.widgetName, 'completed');
    // A widget that was asked to refresh but hasn't started still holds the announcement back.
    if ([...this.widgetStatuses.values()].some((status) => status !== 'completed')) return;
    this.widgetsReadyTimestamp = Date.now();
    this.emit(ALL_WIDGETS_READY, {});
  }

  getWidgetsReadyTimestamp() {
    return this.widgetsReadyTimestamp;
  }
}
