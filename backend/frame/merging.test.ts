import { measureMs } from '../../common/rules/testing/measureMs.ts';
import { changesBetween, mergeList, mergeNotes } from './merging.ts';

test.each([
  // stored, opened, sent, merged
  ['ab', 'ab', 'ba', 'ba'],
  ['abx', 'ab', 'abc', 'abxc'],
  ['abx', 'ab', 'b', 'bx'],
  ['a', 'ab', 'abc', 'ac'],
  ['abc', 'ab', 'abc', 'abc'],
])('the list %s, opened as %s and sent as %s, becomes %s', (stored, opened, sent, merged) => {
  expect(mergeList([...stored], [...opened], [...sent]).join('')).toBe(merged);
});

test('long lists take as long as they are, and not as long as all their pairs', () => {
  const list = (start: number) => Array.from({ length: 20_000 }, (_, index) => ({ value: `${start + index}` }));
  expect(measureMs(() => mergeList(list(0), list(20_000), list(40_000)))).toBeLessThan(1000);
});

test.each([
  ['nobody else has written', 'old', 'old', 'mine', 'mine'],
  ['the caller does not say what it opened with', 'theirs', undefined, 'mine', 'mine'],
  ['both have written', 'theirs', '', 'mine', 'theirs\nmine'],
  ['both have added to it', 'old\ntheirs', 'old', 'old\nmine', 'old\ntheirs\nmine'],
  ['theirs happens to stand within mine', 'ok', '', 'Book a table', 'ok\nBook a table'],
  ['mine happens to stand within theirs', 'Book a table', '', 'ok', 'Book a table\nok'],
  ['a line was taken out there, and another added here', 'a', 'a\nb', 'a\nb\nc', 'a\nc'],
  ['it was emptied here only', 'theirs', 'old', null, 'theirs'],
  ['it was emptied there only', null, 'old', 'mine', 'mine'],
  ['both have written the same', 'mine', 'old', 'mine', 'mine'],
  ['mine is corrected, and theirs stands there too', 'theirs\nmine', 'mine', 'better', 'theirs\nbetter'],
  ['it was not changed here', 'theirs', 'old', 'old', 'theirs'],
])('a note when %s', (_, stored, opened, sent, merged) => {
  expect(mergeNotes(stored, opened, sent)).toBe(merged);
});

test('what a form left out or emptied is null among its changes', () => {
  expect(changesBetween({ a: 1, b: [2], c: 3, d: null }, { a: 1, b: [2, 3], d: undefined } as never)).toEqual({
    b: [2, 3],
    c: null,
  });
});
