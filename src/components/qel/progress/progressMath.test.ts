/*
 * Checks the bar's arithmetic at its edges: empty ranges, values out of range, segment timing and
 * gaps.
 */
import {
  adjustPercentForGaps,
  getSegmentTiming,
  padPercentForMinimumVisibleWidth,
  percentInRange,
} from './progressMath';

test.each([
  // value, min, max, percent
  [575, 300, 850, 50],
  [-5, 0, 100, 0],
  [250, 0, 100, 100],
  [0, 0, 0, 0],
  [40, 0, 0, 0],
  [NaN, 0, 100, 0],
])('%d in %d to %d is %d percent', (value, min, max, percent) => {
  expect(percentInRange(value, min, max)).toBe(percent);
});

test('a small share stays visible, and nothing stays nothing', () => {
  expect([0, 1, 30].map((percent) => padPercentForMinimumVisibleWidth(percent, 2))).toEqual([0, 2, 30]);
});

// The sweep covers 720 - 300 = 420 units in 600 ms, so the first segment's 280 units take 400 ms.
// The last segment starts beyond 720 and gets neither a delay nor a duration.
test.each([
  // from, to, delay, duration
  [300, 580, 0, 400],
  [580, 670, 400, 128.57],
  [670, 740, 528.57, 71.43],
  [740, 800, 0, 0],
])('a sweep to 720 fills %d to %d after %d ms in %d ms', (from, to, delay, duration) => {
  expect(getSegmentTiming(720, from, to, 300)).toEqual({
    delay: expect.closeTo(delay),
    duration: expect.closeTo(duration),
  });
});

// Three inner gaps of 2 leave 294 of 300 points. Value 1 lies in the middle of a gap: 73.5 + 1 =
// 74.5 points, or 24.833 percent.
test.each([
  // value, gap, percent
  [0, 2, 0],
  [1, 2, 24.833],
  [3.5, 2, 87.75],
  [4, 2, 100],
  [1, 0, 25],
])('%d on four segments with gaps of %d lies at %d percent', (value, gap, percent) => {
  expect(adjustPercentForGaps(value, { min: 0, max: 4, boundaries: [0, 1, 2, 3, 4], gap, width: 300 })).toBeCloseTo(
    percent,
  );
});
