/*
 * Checks the date bounds and account choices of the goal reconciliation filters against a frozen
 * clock.
 */
import {
  getAccountOptionsFromRecords,
  getStartDateFromFilter,
  makeTransactionFiltersForGoalReconciliation,
} from './reconciliation';

// Months count from 0 here, so the clock stands at 31 May 2025, and 30 days earlier is 1 May.
beforeEach(() => jest.useFakeTimers({ now: new Date(2025, 4, 31) }));
afterEach(() => jest.useRealTimers());

test('transfers count from the first day of the month three months back', () => {
  expect(makeTransactionFiltersForGoalReconciliation('savings')).toMatchObject({
    accounts: ['savings'],
    startDate: '2025-02-01',
  });
});

test('the history is narrowed by days and by the accounts that it names', () => {
  expect([getStartDateFromFilter('all'), getStartDateFromFilter('30')]).toEqual([undefined, '2025-05-01']);

  const record = (id: string) => ({ account: { id, displayName: `Account ${id}` } });
  // The repeated "b" must collapse into one option without disturbing the order of first
  // appearance.
  const options = getAccountOptionsFromRecords([record('b'), record('a'), record('b')]);
  expect(options.map(({ label }) => label)).toEqual(['All accounts', 'Account b', 'Account a']);
});
