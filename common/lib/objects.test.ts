/*
 * Pins the edge cases of comparing, cleaning and serialising plain records.
 */
import { createQueryString, objectDifference, omitDeep } from './objects';

// Arrays are compared by content, and a key that holds undefined counts as equal to a missing one,
// so the last row expects no difference.
test.each([
  [{ ids: ['1'] }, { ids: ['1'] }, []],
  [{ ids: ['1'], search: 'a' }, { ids: [], search: 'a' }, ['ids']],
  [{}, { search: 'a' }, ['search']],
  [{ search: undefined }, {}, []],
])('%j differs from %j in %j', (record, base, keys) => {
  expect(Object.keys(objectDifference<object>(record, base))).toEqual(keys);
});

test('a query string escapes its values and skips absent ones', () => {
  expect(createQueryString({ to: 'a+b@c.d&x', page: 0, from: null })).toBe('to=a%2Bb%40c.d%26x&page=0');
});

test('omitDeep leaves a key out at every depth, and other values as they are', () => {
  // The date has to come back intact, since only arrays and plain objects are copied.
  const at = new Date();
  const config = { id: 1, __typename: 'A', at, cards: [{ name: 'plan', __typename: 'B' }, null, 'x'] };
  expect(omitDeep(['__typename'])(config)).toEqual({ id: 1, at, cards: [{ name: 'plan' }, null, 'x'] });
});
