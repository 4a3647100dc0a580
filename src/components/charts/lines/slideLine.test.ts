/*
 * Checks the vertical range, the spacing by time, the search for the nearest point and the level
 * line of a lone point.
 */
import { getVerticalRange, layOutLine } from './slideLine';

test.each([
  [[500, 500], 499, 501],
  [[110, 100], 100, 110],
  [[], 0, 0],
])('%j lies between %d and %d', (values, min, max) => {
  expect(getVerticalRange(values.map((y, x) => ({ x, y })))).toEqual({ min, max });
});

test('points are spaced by their time, and a drag finds the nearest', () => {
  const points = [0, 1, 10].map((x) => ({ x, y: x }));
  const { getNearestIndex } = layOutLine(points, getVerticalRange(points), 100, 50);
  // The points lie at 0, 10 and 100, so the second gives way to the third at 55.
  expect([-20, 6, 54, 56, 300].map(getNearestIndex)).toEqual([0, 1, 1, 2, 2]);
});

test("a new account's only point makes a level line", () => {
  const points = [{ x: 5, y: 80 }];
  // The range widens to 79 and 81, so 80 lies halfway: 8 + 34 / 2 = 25.
  expect(layOutLine(points, getVerticalRange(points), 100, 50).linePath).toBe('M0,25L100,25');
});
