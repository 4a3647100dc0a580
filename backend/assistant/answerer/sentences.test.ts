import { judgeSum } from './sentences.ts';

test.each([
  [520, 'more than $500', { min: 500 }, 'Yes.'],
  [520, 'less than $500', { max: 500 }, 'No.'],
  [520, 'exactly $500', { min: 500, max: 500 }, 'No.'],
  [480, 'exactly $500', { min: 500, max: 500 }, 'No.'],
  [520, 'about $500', { min: 450, max: 550 }, 'Yes.'],
])('whether %d is %s', (sum, _, limits, verdict) => {
  expect(judgeSum(sum, limits)[0]).toBe(verdict);
});
