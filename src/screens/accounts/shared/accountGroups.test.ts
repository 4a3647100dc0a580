/*
 * Covers the way from a flat list of accounts to ordered groups, and from there to list sections
 * and titles. The cases fix which accounts count in a group's amount, in its side's total and in
 * neither.
 */
import {
  accountGroupToSection,
  getDistinctTitle,
  getOverviewDataForAssetTypeDisplay,
  sortBySavedOrder,
  type GroupableAccount,
} from './accountGroups';

/**
 * The type's name is the display name in lower case, which is why the group "Cash" is expected to
 * have the type `cash`.
 */
const account = (display: string, displayBalance: number | null, rest: Partial<GroupableAccount> = {}) => ({
  type: { name: display.toLowerCase(), display },
  displayBalance,
  isAsset: true,
  includeBalanceInNetWorth: true,
  order: 0,
  ...rest,
});

const titles = (groups: { title: string }[]) => groups.map(({ title }) => title);
const CLOSED = { deactivatedAt: '2026-01-31' };

// Investments always add 100 to the side. In the first case 300 of 400 is 0.75. With the closed
// account the side is 100 + 300 + 200 = 600, but the group's amount stays 300, so its share is
// 0.5. In the last, -100 and 100 cancel out, and the share is 0 instead of a division by zero.
test.each([
  // the cash accounts, the group's amount, its share beside 100 of investments
  ['sums to the cent', [account('Cash', 0.1), account('Cash', 299.9), account('Cash', null)], 300, 0.75],
  ['leaves out what is not in net worth', [account('Cash', 900, { includeBalanceInNetWorth: false })], 0, 0],
  ['keeps a closed account in the side only', [account('Cash', 300), account('Cash', 200, CLOSED)], 300, 0.5],
  ['has no share of a side that sums to 0', [account('Cash', -100)], -100, 0],
])('a group %s', (_, cash, amount, percentage) => {
  // The loan is on the other side, so its 50 must not show up in the asset total.
  const accounts = [account('Investments', 100), account('Loans', 50, { isAsset: false }), ...cash];
  const [group] = getOverviewDataForAssetTypeDisplay(accounts, null, true);
  expect(group).toMatchObject({ title: 'Cash', type: 'cash', amount, percentage, accounts: cash });
});

test.each([
  [[], ['Cash', 'Investments', 'Other', 'Equity', 'Loans']],
  [
    ['Loans', 'Other'],
    ['Loans', 'Other', 'Cash', 'Investments', 'Equity'],
  ],
])('the saved order %j gives %j', (savedOrder, expected) => {
  // The assets are passed in the reverse of the expected default order, so the result can't come
  // from the input order.
  const accounts = [
    account('Loans', 1, { isAsset: false }),
    ...['Equity', 'Other', 'Investments', 'Cash'].map((title) => account(title, 1)),
  ];
  // Sorting again after joining the sides is what lets a saved "Loans" come before all asset
  // groups; within its own side it could not.
  const sides = [true, false].flatMap((isAsset) => getOverviewDataForAssetTypeDisplay(accounts, savedOrder, isAsset));
  expect(titles(sortBySavedOrder(sides, savedOrder))).toEqual(expected);
});

// The balances stand for the expected positions. The hidden account has the lowest `order` and
// still comes last, so the flags outrank it.
test('a section lists open accounts, then closed ones, then those hidden from the list', () => {
  const accounts = [
    account('Cash', 4, { hideFromList: true, order: 0 }),
    account('Cash', 3, { ...CLOSED, order: 1 }),
    account('Cash', 2, { order: 3 }),
    account('Cash', 1, { order: 2 }),
  ];
  const [section] = getOverviewDataForAssetTypeDisplay(accounts, null, true).map(accountGroupToSection);
  expect(section?.data.map(({ displayBalance }) => displayBalance)).toEqual([1, 2, 3, 4]);
});

test('a title names its side only when both sides have it', () => {
  const groups = [
    { title: 'Cash', isAsset: true },
    { title: 'Other', isAsset: true },
    { title: 'Other', isAsset: false },
  ];
  expect(groups.map((group) => getDistinctTitle(group, groups))).toEqual(['Cash', 'Other assets', 'Other liabilities']);
});
