/*
 * Checks the arithmetic of splits: what is left of a whole, how fractions become cents, and when a
 * form passes.
 */
import { SplitAmountType } from '../generated/graphql';
import { getAmountLeftToSplit, transformSplitPercentagesToAbsoluteAmounts, validateFormValues } from './splitMath';

const toSplits = (amounts: (number | undefined)[]) => amounts.map((amount) => ({ amount }));

// Thirds leave exactly 0, but three times 0.333 leaves a real 0.001 that rounding must not hide. A
// missing amount counts as 0.
test.each([
  [19.99, [6.66, 6.66, 6.67], 0],
  [0.3, [0.1, 0.2], 0],
  [1, [1 / 3, 1 / 3, 1 / 3], 0],
  [1, [0.333, 0.333, 0.333], 0.001],
  [98_765_432.1, [98_765_431.9, 0.1, 0.1], 0],
  [100, [60, undefined], 40],
  [100, [60, 40.01], -0.01],
])('%d split into %j leaves %d', (whole, amounts, left) => {
  // toBe tells -0 from 0, so a negative zero would fail here.
  expect(getAmountLeftToSplit(toSplits(amounts), whole)).toBe(left);
});

test.each([
  [100, [0.43, 0.57], [43, 57]],
  [10, [0.333, 0.333, 0.333], [3.34, 3.33, 3.33]],
  [100, [0.333, 0.333, 0.333], [33.34, 33.33, 33.33]],
  [0.03, [0.5, 0.5], [0.02, 0.01]],
  [10, [0.5, 0.3], [5, 3]],
  [10, [0.999, undefined], [9.99, undefined]],
  [10, [0.6, 0.6], [6, 6]],
  [0.5, [], []],
])('$%d in the fractions %j is %j', (total, fractions, amounts) => {
  expect(transformSplitPercentagesToAbsoluteAmounts(toSplits(fractions), total)).toEqual(toSplits(amounts));
});

test('a form passes without splits, and with splits that add up', () => {
  const validate = validateFormValues(84.32, SplitAmountType.ABSOLUTE);
  expect(validate({})).toEqual({});
  expect(validate({ splitData: toSplits([50, 34.32]) })).toEqual({});
  expect(validate({ splitData: toSplits([50]) }).splitData).toMatch('add up');
});
