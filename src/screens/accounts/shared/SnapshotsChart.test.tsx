/*
 * Checks which periods the chart offers for a given history, and that a pressed period sticks when
 * no parent controls it. The clock is fixed, because the ranges are counted from today.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { getRangeStartDate } from '@common/lib/accounts/dateRanges';
import { renderWithApp } from '@test/renderWithApp';
import { SnapshotsChart } from './SnapshotsChart';

// On January 1, any points cover the year to date.
beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 4, 20), advanceTimers: true }));
afterEach(() => jest.useRealTimers());

/**
 * Two points whose balance rises from 200 to 250, so the header shows a change of $50.00 whatever
 * the number of months.
 */
const since = (months: number) => [
  { date: getRangeStartDate({ months }), balance: 200 },
  { date: getRangeStartDate({}), balance: 250 },
];

// Four months reach back far enough for 3M but not for 6M.
test('offers the periods that the points cover, and keeps the choice', async () => {
  await renderWithApp(<SnapshotsChart snapshots={since(4)} />);
  expect(screen.getByText('$50.00')).toBeOnTheScreen();
  expect(screen.queryByRole('radio', { name: '6M' })).toBeNull();

  await userEvent.press(screen.getByRole('radio', { name: '3M' }));
  expect(screen.getByText('3 months')).toBeOnTheScreen();
});

// The row needs at least two periods to choose from; neither case has them.
test.each([
  ['points that cover no period', since(0), '1 month'],
  ['no points', [], 'No accounts'],
])('has no row of periods for %s', async (_case, snapshots, text) => {
  await renderWithApp(<SnapshotsChart snapshots={snapshots} />);
  expect(screen.getByText(text)).toBeOnTheScreen();
  expect(screen.queryByRole('radio')).toBeNull();
});
