import { TabRoute } from '@common/constants/navigation';
import { MAX_TAB_COUNT } from '@/navigation/tabs';

/** Stands among the tabs of the editor's list, between the tab bar's and the drawer's. */
export const SEPARATOR = 'separator';

export type TabListItem = TabRoute | typeof SEPARATOR;

/**
 * What the list says after a drop. The tab bar begins with the dashboard, and what it has no room for tops the drawer.
 * The tab that was moved there keeps its place, or no key press would bring one into a full bar.
 */
export function toNavigationPreference(items: readonly TabListItem[], moved?: TabListItem) {
  const order = [TabRoute.Dashboard, ...items.filter((item) => item !== SEPARATOR)];
  const count = Math.min(items.indexOf(SEPARATOR) + 1, MAX_TAB_COUNT);
  const isPushedOut = items.indexOf(SEPARATOR) >= MAX_TAB_COUNT && order[count] === moved;
  if (isPushedOut) order.splice(count - 1, 2, ...order.slice(count - 1, count + 1).reverse());
  return { tabs: order.slice(0, count), sideMenu: order.slice(count) };
}
