import { projectGoal } from './goalProjection.ts';

const bucket = (cents: number, growthRate: number, ...remaining: number[]) => ({ cents, growthRate, remaining });

test.each([
  // buckets, today, the ends of the first three months, counted from the current one
  [
    'a plan',
    [bucket(1000, 0, 100, 200)],
    '2026-03-18',
    [
      [0, 1100],
      [1, 1300],
      [2, 1500],
    ],
  ],
  [
    'on the last day of a month',
    [bucket(1000, 0, 100, 200)],
    '2026-03-31',
    [
      [1, 1300],
      [2, 1500],
      [3, 1700],
    ],
  ],
  [
    'growth',
    [bucket(-4000, 0), bucket(500_000, 12)],
    '2026-03-18',
    [
      [0, 496_000],
      [1, 500_744],
      [2, 505_533],
    ],
  ],
  [
    'more than was planned',
    [bucket(1000, 0, -50, 10)],
    '2026-03-18',
    [
      [0, 1000],
      [1, 1010],
      [2, 1020],
    ],
  ],
])('%s', (_, buckets, today, months) => {
  expect(projectGoal(buckets, today).take(3).toArray()).toEqual(months);
});
