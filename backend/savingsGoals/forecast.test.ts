/*
 * Pins down month counting in both forecasts: the current month is month 0 and counts in full, so
 * on 18 March the first possible completion is 31 March.
 */
import { forecastCompletion, neededMonthlyCents } from './forecast.ts';

const bucket = (dollars: number, monthly = 0, growthRate = 0, firstMonth = monthly) => ({
  cents: 100 * dollars,
  growthRate,
  remaining: [100 * firstMonth, 100 * monthly],
});

// Sixty years is the limit, inclusive: March 2026 to March 2086 makes 721 payments of 100, exactly
// 72,100, and one cent more gives null.
test.each([
  // buckets, target, the last day of the month that reaches it
  ['this month', [bucket(900, 100)], 1000, '2026-03-31'],
  ['ten months', [bucket(0, 100)], 1000, '2026-12-31'],
  ['more than was planned takes nothing back', [bucket(900, 0, 0, -500), bucket(0, 50)], 1000, '2026-04-30'],
  ['growth', [bucket(-4000), bucket(5000, 0, 12)], 1047.44, '2026-04-30'],
  ['growth, a cent short', [bucket(-4000), bucket(5000, 0, 12)], 1047.45, '2026-05-31'],
  ['sixty years', [bucket(0, 100)], 72_100, '2086-03-31'],
  ['longer', [bucket(0, 100)], 72_100.01, null],
])('a target is reached: %s', (_, buckets, target, completion) => {
  expect(forecastCompletion(buckets, Math.round(100 * target), '2026-03-18')).toBe(completion);
});

test('on the last day of a month, the next one counts too', () => {
  expect(forecastCompletion([bucket(0, 100)], 200_00, '2026-03-31')).toBe('2026-04-30');
});

test.each([
  // saved, target date, first month, needed
  [0, '2026-12-31', '2026-03-01', 100],
  [0, '2026-12-31', '2026-04-01', 112],
  [1200, '2026-12-31', '2026-03-01', 0],
  [0, '2026-02-28', '2026-03-01', undefined],
])('%d saved by %s, from %s on: %s a month', (saved, targetDate, firstMonth, dollars) => {
  const needed = neededMonthlyCents(
    [bucket(saved)],
    { targetCents: 1000_00, targetDate },
    { today: '2026-03-18', firstMonth },
  );
  expect(needed).toBe(dollars === undefined ? undefined : 100 * dollars);
});
