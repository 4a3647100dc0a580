/*
 * Checks that a seed repeats its numbers exactly and that a shuffle leaves the fixed options at
 * the end.
 */
import { noisySeries, shuffleArrayWithFixedLastOption } from './random';

test('a seed gives its known sequence', () => {
  expect(noisySeries(3, 1, (_, random) => random())).toEqual([
    0.6270739405881613, 0.002735721180215478, 0.5274470399599522,
  ]);
});

test('fixed options stay at the end, in their order', () => {
  const options = ['other', 'a', 'other', 'b', 'c'].map((kind, id) => ({ kind, id }));
  const ids = shuffleArrayWithFixedLastOption(options, 'other', 'kind').map(({ id }) => id);
  // The first three ids are sorted because their order is random; the fixed ones, 0 and 2, must
  // keep theirs.
  expect([ids.slice(0, 3).sort(), ids.slice(3)]).toEqual([
    [1, 3, 4],
    [0, 2],
  ]);
});
