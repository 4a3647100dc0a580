/*
 * Checks how the stored text turns into goal ids, including spaces and unknown ids.
 */
import { readEnabledGoalIds } from './goalFilter';

const GOALS = [...'abcdefg'].map((id) => ({ id }));

test.each([
  [undefined, ['a', 'b', 'c', 'd', 'e']],
  ['', []],
  ['b, a', ['b', 'a']],
  ['x,c', ['c']],
])('the filter %j enables %j', (filter, ids) => {
  expect(readEnabledGoalIds(filter, GOALS)).toEqual(ids);
});
