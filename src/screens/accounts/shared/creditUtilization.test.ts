/*
 * Checks the rounding of credit use, the range a percentage falls into, and when a card shows its
 * use, asks for a limit or shows nothing.
 */
import {
  CREDIT_UTILIZATION_RANGES,
  getCreditUtilizationPercent,
  getCreditUtilizationRange,
  getCreditUtilizationState,
} from './creditUtilization';

// 95 of 1000 is 9.5, which rounds to 10 and so leaves "great". -12.5 becomes -12, as `Math.round`
// takes halves upwards. Negative percentages fall back to "great", and a limit of 0 gives 0
// percent.
test.each([
  // balance, limit, percent, range
  [95, 1000, 10, 'good'],
  [145, 1000, 15, 'good'],
  [740, 1000, 74, 'bad'],
  [1200, 1000, 120, 'dangerous'],
  [-125, 1000, -12, 'great'],
  [-1, 1000, 0, 'great'],
  [250, 0, 0, 'great'],
] as const)('%d of %d is %d percent, which is %s', (displayBalance, limit, percent, range) => {
  expect(getCreditUtilizationPercent({ displayBalance, limit })).toBe(percent);
  expect(getCreditUtilizationRange(percent)).toBe(CREDIT_UTILIZATION_RANGES[range]);
});

// A limit of 0 is treated like a missing one.
test.each([
  ['credit', null, true, 'set-limit'],
  ['credit', 0, true, 'set-limit'],
  ['credit', 500, true, 'show-utilization'],
  ['credit', 500, false, 'hidden'],
  ['loan', 500, true, 'hidden'],
])('a %s account with the limit %j and the flag %j: %s', (name, limit, creditLimitEnabled, state) => {
  expect(getCreditUtilizationState({ type: { name }, limit, creditLimitEnabled })).toBe(state);
});

test('a closed card tells nothing of its credit', () => {
  const card = { type: { name: 'credit' }, limit: 1000, deactivatedAt: '2026-01-31', creditLimitEnabled: true };
  expect(getCreditUtilizationState(card)).toBe('hidden');
});
