/*
 * Checks which parts of a question the name index puts in quotation marks, and that thousands of
 * names slow down neither building it nor looking names up.
 */
import { measureMs } from '../../../common/rules/testing/measureMs.ts';
import { createNameIndex } from './nameIndex.ts';

// "Rainy savings" is found by the first and last word of its name, and takes "account" in with it.
// A member's name doesn't, so "Sam" is quoted alone.
test.each([
  ['how is my down payment doing', 'how is my “down payment” doing'],
  ['spent at harvest and pine?', 'spent at “harvest and pine”?'],
  ['the rainy day, "rainy day" and one day', 'the “rainy day”, "rainy day" and one day'],
  ['what is on the rainy savings account', 'what is on the “rainy savings account”'],
  ['the coffee on Sam account', 'the coffee on “Sam” account'],
])('names are kept whole: %s', (text, quoted) => {
  const names = createNameIndex({ things: ['Down Payment', 'Harvest & Pine', 'Rainy Day Savings'], members: ['Sam'] });
  expect(names.quote(text)).toBe(quoted);
});

test('thousands of names that begin alike hold nobody up', () => {
  const things = Array.from({ length: 3000 }, (_, index) => `Shop ${index} Market by the North Gate`);
  const names = createNameIndex({ things, members: [] });
  // Each of the 800 words begins every name, yet "shop shop" begins none, so each lookup ends
  // after one step.
  expect(measureMs(() => names.quote('shop '.repeat(800)))).toBeLessThan(1000);
});

test('thousands of names like sentences hold nobody up', () => {
  // Twelve repeats make names of 48 words.
  const things = Array.from({ length: 3000 }, (_, index) => `Anna Keller miete ${index} `.repeat(12));
  expect(measureMs(() => createNameIndex({ things, members: [] }))).toBeLessThan(1000);
});
