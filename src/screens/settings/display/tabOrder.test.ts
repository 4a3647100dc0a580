/*
 * Tests how a dropped list becomes tabs and side menu: the dashboard is put in front, the
 * separator divides the two, and what exceeds the bar goes to the side.
 */
import { TabRoute } from '@common/constants/navigation';
import { SEPARATOR, toNavigationPreference, type TabListItem } from './tabOrder';

const { Dashboard, Accounts, Transactions, CashFlow, Budget, Goals, Investments } = TabRoute;

test.each<[string, TabListItem[], TabRoute[], TabRoute[]]>([
  ['one above the separator', [Goals, SEPARATOR, Accounts], [Dashboard, Goals], [Accounts]],
  ['none above it', [SEPARATOR, Accounts, Budget], [Dashboard], [Accounts, Budget]],
  [
    'more than there is room for',
    [Accounts, Goals, Transactions, CashFlow, Budget, SEPARATOR, Investments],
    [Dashboard, Accounts, Goals, Transactions, CashFlow],
    [Budget, Investments],
  ],
])('%s', (_, items, tabs, sideMenu) => expect(toNavigationPreference(items)).toEqual({ tabs, sideMenu }));

// With the dashboard there are six tabs for five places. By order alone Goals would drop out, but
// as the tab just moved it changes places with Budget.
test('one that is moved to the end of a full tab bar takes the place of its last tab', () => {
  const items = [Accounts, Transactions, CashFlow, Budget, Goals, SEPARATOR, Investments] as const;
  expect(toNavigationPreference(items, Goals)).toEqual({
    tabs: [Dashboard, Accounts, Transactions, CashFlow, Goals],
    sideMenu: [Budget, Investments],
  });
});
