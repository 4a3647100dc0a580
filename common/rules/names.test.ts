import { toNameKey } from './names.ts';
import { measureMs } from './testing/measureMs.ts';

test.each([
  ['  CAFÉ  Luna ', 'café luna'],
  ['Cafe\u0301 Luna', 'café luna'],
  ['Café\u00a0Luna', 'café luna'],
  ['Cafe Luna', 'cafe luna'],
])('%j is compared as %j', (name, key) => {
  expect(toNameKey(name)).toBe(key);
});

test('a letter with thousands of accents is compared at once', () => {
  const name = `Café a${'\u0301\u0316'.repeat(100_000)}`;
  expect(measureMs(() => expect(toNameKey(name)).toMatch(/^café á/))).toBeLessThan(1000);
});
