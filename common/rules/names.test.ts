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

test('a search needs neither accents nor the right apostrophe', () => {
  expect(toSearchKey('Señor Joe’s')).toBe(toSearchKey("senor joe's"));
});

test('a letter with thousands of accents is compared at once', () => {
  const name = `Café a${'\u0301\u0316'.repeat(100_000)}`;
  expect(measureMs(() => expect(toNameKey(name)).toMatch(/^café á/))).toBeLessThan(1000);
});
