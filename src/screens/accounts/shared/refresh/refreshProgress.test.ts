/*
 * Pins down the wording and arithmetic that a refresh shows. The first tables feed partial account
 * records through `makeProgress` into the pure functions of `refreshProgress`, and the last one
 * renders `useSyntheticSyncProgress` against a frozen clock. Expected texts are written out in
 * full, so a change of wording has to be made here too.
 */
import { renderHook } from '@testing-library/react-native';
import { makeProgress } from '../accounts.fixtures';
import { buildAccountRefreshProgress, getCompletionSummary, getStatusText } from './refreshProgress';
import { useSyntheticSyncProgress } from './useSyntheticSyncProgress';

/**
 * A negative number gives a time ahead of the clock, as when the server's clock runs in front of
 * the device's.
 */
const secondsAgo = (seconds: number) => new Date(Date.now() - seconds * 1000).toISOString();

// The times are worked out once, as the table is built. 30 seconds ahead still reads "Just now",
// because the distance from now is compared without its sign.
test.each([
  [{ state: 'completed', completedAt: secondsAgo(-30) }, 'Just now'],
  [{ state: 'skipped', completedAt: secondsAgo(2 * 3600 + 60) }, '2 hours ago'],
  [{ state: 'skipped' }, 'Up to date'],
  [{ state: 'errored' }, 'Error syncing'],
  [{ state: 'errored', errorMessage: 'Wrong password' }, 'Wrong password'],
] as const)('%j reads "%s"', (progress, text) => {
  expect(getStatusText(makeProgress(progress))).toBe(text);
});

// Counts are added over all accounts before they are worded: 2 + 1 new makes 3. A failure changes
// the text when nothing was found.
test.each([
  [[{}], 'All accounts are up to date'],
  [[{}, { state: 'errored' }], 'No new transactions'],
  [[{ updatedTransactionCount: 1 }], 'Quorvan found 1 updated transaction'],
  [
    [{ newTransactionCount: 2 }, { newTransactionCount: 1, updatedTransactionCount: 4 }],
    'Quorvan found 3 new transactions and 4 updated transactions',
  ],
] as const)('%j sums up as "%s"', (accounts, summary) => {
  expect(getCompletionSummary(accounts.map((account) => makeProgress(account)))).toBe(summary);
});

// Progress arrives as a, hidden, b, yet the rows follow the ordered list. "manual" has no progress
// entry and "hidden" has no ordered account, so neither makes a row.
test("the rows keep the screen's order, and leave out what is hidden or takes no part", () => {
  const ordered = ['b', 'manual', 'a'].map((id) => ({
    id,
    displayName: id.toUpperCase(),
    institutionLogoUrl: null,
    dataProvider: null,
  }));
  const progress = ['a', 'hidden', 'b'].map((accountId) => makeProgress({ accountId }));
  expect(buildAccountRefreshProgress(ordered, progress).map(({ accountName }) => accountName)).toEqual(['B', 'A']);
});

// With stages of 10 seconds, 25 seconds is step 2, the third text. 950 seconds would be step 95
// and is held at the last stage, while a start 60 seconds ahead is held at the first.
test.each([
  ['PLAID', 'requesting_data', 25, 'Requesting account data...'],
  ['PLAID', 'connecting', 950, 'Almost done...'],
  ['PLAID', 'connecting', -60, 'Checking for updates...'],
  ['PLAID', 'downloading', 25, undefined],
  ['MX', 'connecting', 25, undefined],
] as const)('%s, %s for %d seconds, is at the stage %s', async (dataProvider, state, seconds, text) => {
  // The clock stands still so that `startedAt` and the hook measure from the same instant,
  // whatever time rendering takes.
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  const startedAt = secondsAgo(seconds);
  const { result } = await renderHook(() => useSyntheticSyncProgress({ dataProvider, state, startedAt }));
  expect(result.current.statusText).toBe(text);
  now.mockRestore();
});
