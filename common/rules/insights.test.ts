import { getCountedSaving } from './insights.ts';

test.each([
  ['completed', 12, 12],
  ['completed', 0, 0],
  ['completed', null, 50],
  ['in_progress', 12, 50],
])('%s, with %s of 50 saved, counts %d', (status, saved, counted) => {
  expect(getCountedSaving(status, 50, saved)).toBe(counted);
});
