/*
 * Checks that shared-out cents lose nothing, and that parts which miss their total are refused.
 */
import { findSplitProblem, shareOut } from './splits.ts';

// Shares of 0.333 give 3330 each and leave 10 cents: 3 more for each part, and the last cent for
// the first.
test.each([
  [10_000, [0.43, 0.57], [4300, 5700]],
  [1000, [1 / 3, 1 / 3, 1 / 3], [334, 333, 333]],
  [-10_001, [0.7, 0.2, 0.1], [-7001, -2000, -1000]],
  [1, [0.5, 0.5], [1, 0]],
  [10_000, [0.333, 0.333, 0.333], [3334, 3333, 3333]],
  [50, [], []],
])('%d cents in the shares %j are %j', (cents, shares, parts) => {
  expect(shareOut(cents, shares)).toEqual(parts);
});

// 1.2 and -0.2 add up to 1, but a negative share is refused.
test.each([
  [84.32, 'absolute', [50, 34.32], undefined],
  [-0.3, 'absolute', [-0.1, -0.2], undefined],
  [84.32, 'absolute', [50, 34.31], /add up/],
  [84.32, 'absolute', [84.32, undefined], /needs an amount/],
  [84.32, 'percentage', [0.7, 0.2, 0.1], undefined],
  [84.32, 'percentage', [0.7, 0.2], /add up/],
  [84.32, 'percentage', [1.2, -0.2], /add up/],
] as const)('%d is split by %s into %j: %s', (total, type, amounts, problem) => {
  const found = findSplitProblem(amounts, total, type);
  if (problem) expect(found).toMatch(problem);
  else expect(found).toBeUndefined();
});
