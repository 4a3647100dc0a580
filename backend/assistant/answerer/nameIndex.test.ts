import { measureMs } from '../../../common/rules/testing/measureMs.ts';
import { createNameIndex } from './nameIndex.ts';

test.each([
  ['how is my down payment doing', 'how is my “down payment” doing'],
  ['spent at harvest and pine?', 'spent at “harvest and pine”?'],
  ['the rainy day, "rainy day" and one day', 'the “rainy day”, "rainy day" and one day'],
])('names are kept whole: %s', (text, quoted) => {
  const names = createNameIndex({ things: ['Down Payment', 'Harvest & Pine', 'Rainy Day Savings'], members: [] });
  expect(names.quote(text)).toBe(quoted);
});

test('thousands of names that begin alike hold nobody up', () => {
  const things = Array.from({ length: 3000 }, (_, index) => `Shop ${index} Market by the North Gate`);
  const names = createNameIndex({ things, members: [] });
  expect(measureMs(() => names.quote('shop '.repeat(800)))).toBeLessThan(1000);
});
