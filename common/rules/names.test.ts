import { toNameKey } from './names.ts';

test.each([
  ['  CAFÉ  Luna ', 'café luna'],
  ['Cafe\u0301 Luna', 'café luna'],
  ['Café\u00a0Luna', 'café luna'],
  ['Cafe Luna', 'cafe luna'],
])('%j is compared as %j', (name, key) => {
  expect(toNameKey(name)).toBe(key);
});
