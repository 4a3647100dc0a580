/*
 * Compares the two keys of names.ts on the same kinds of spelling: the name key keeps accents and
 * punctuation, the search key drops most of both.
 */
import { toNameKey, toSearchKey } from './names.ts';
import { measureMs } from './testing/measureMs.ts';

test.each([
  ['  CAFÉ  Luna ', 'café luna'],
  ['Cafe\u0301 Luna', 'café luna'],
  ['Café\u00a0Luna', 'café luna'],
  ['Cafe Luna', 'cafe luna'],
  ['Joe’s', "joe's"],
])('%j is compared as %j', (name, key) => {
  expect(toNameKey(name)).toBe(key);
});

test.each([
  ['Señor Joe’s', 'senor joes'],
  ["St. John's", 'st johns'],
  ['7-Eleven', '7 eleven'],
  ['H&M', 'h and m'],
  ['Studio 12.5', 'studio 12.5'],
])('%j is searched as %j', (name, key) => {
  expect(toSearchKey(name)).toBe(key);
});

test('a letter with thousands of accents is compared at once', () => {
  // The marks alternate between above and below the letter, so normalizing them would mean
  // reordering them all.
  const name = `Café a${'\u0301\u0316'.repeat(100_000)}`;
  expect(measureMs(() => expect(toNameKey(name)).toMatch(/^café á/))).toBeLessThan(1000);
  expect(measureMs(() => expect(toSearchKey(name)).toBe('cafe a'))).toBeLessThan(1000);
});
