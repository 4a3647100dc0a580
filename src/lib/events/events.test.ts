/*
 * Plays sequences of widget events and route changes through the bus and checks what listeners
 * hear. Each test makes its own `Events`, so no statuses or listeners carry over.
 */
import {
  ALL_WIDGETS_READY,
  DASHBOARD_REFRESH,
  NAVIGATION_ROUTE_CHANGE,
  WIDGET_REFRESH_COMPLETED,
  WIDGET_REFRESH_STARTED,
  WIDGET_UNMOUNTED,
  type AppEvent,
} from './eventNames';
import { Events } from './events';

const STEPS = {
  refresh: [DASHBOARD_REFRESH, {}],
  startA: [WIDGET_REFRESH_STARTED, { widgetName: 'plan' }],
  startB: [WIDGET_REFRESH_STARTED, { widgetName: 'goals' }],
  endA: [WIDGET_REFRESH_COMPLETED, { widgetName: 'plan' }],
  endB: [WIDGET_REFRESH_COMPLETED, { widgetName: 'goals' }],
  closeB: [WIDGET_UNMOUNTED, { widgetName: 'goals' }],
} satisfies Record<string, AppEvent>;

// A refresh alone announces nothing, as no widget is known yet. In the fifth row the second
// refresh makes both widgets expected, and only "plan" finishes again, so the count stays at 1.
// The last two rows differ in order: an unmount doesn't announce by itself, but a completion after
// it no longer waits for "goals".
test.each<[steps: (keyof typeof STEPS)[], timesReady: number]>([
  [['refresh'], 0],
  [['endA'], 1],
  [['startA', 'startB', 'endA'], 0],
  [['startA', 'startB', 'endA', 'endB'], 1],
  [['startA', 'startB', 'endA', 'endB', 'refresh', 'startA', 'endA'], 1],
  [['startA', 'startB', 'endA', 'closeB'], 0],
  [['startA', 'startB', 'closeB', 'endA'], 1],
])('after %j the widgets were ready %d times', (steps, timesReady) => {
  const events = new Events();
  const onReady = jest.fn();
  events.addListener(ALL_WIDGETS_READY, onReady);

  for (const step of steps) events.emit(...STEPS[step]);

  expect(onReady).toHaveBeenCalledTimes(timesReady);
  expect(events.getWidgetsReadyTimestamp() !== undefined).toBe(timesReady > 0);
});

test('a route change reaches its own listeners, then those of that route', () => {
  const events = new Events();
  const heard: string[] = [];
  // Kept in a constant because removal needs the same function that was added.
  const onAccounts = () => heard.push('accounts');
  events.onRouteFocus('Accounts', onAccounts);
  events.onRouteFocus('Budget', () => heard.push('budget'));
  events.addListener(NAVIGATION_ROUTE_CHANGE, () => heard.push('change'));

  events.emit(NAVIGATION_ROUTE_CHANGE, { routeName: 'Accounts' });
  events.offRouteFocus('Accounts', onAccounts);
  events.emit(NAVIGATION_ROUTE_CHANGE, { routeName: 'Accounts' });

  expect(heard).toEqual(['change', 'accounts', 'change']);
});
