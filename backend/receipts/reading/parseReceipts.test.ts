import type { Words } from './joinLines.ts';
import { parseReceipts } from './parseReceipts.ts';

/** Lines below each other; an empty one leaves a gap. */
const lay = (lines: string[]) =>
  lines.flatMap((text, index): Words[] =>
    text ? [{ text, x: 100, y: 25 * index, width: 200, height: 20, slope: 0 }] : [],
  );

const BILL = ['CORNER CAFE', 'Tea 4.00', 'Total 4.00'];
const OTHER = ['BOLT & BEAM', 'Screws 7.00', 'Total 7.00'];
const GAP = ['', '', ''];

test.each([
  ['two of two shops', [...BILL, ...GAP, ...OTHER], [400, 700]],
  ['a bill and the slip for it', [...BILL, ...GAP, 'CORNER CAFE', 'Visa', 'Total 4.00'], [400]],
  ['a copy behind another receipt', [...BILL, ...GAP, ...OTHER, ...GAP, ...BILL], [400, 700]],
  // Each of the gaps parts it anew.
  ['a long list of sums', Array.from({ length: 40 }, () => ['Total 5.00', ...GAP]).flat(), [500]],
])('tells the receipts of one picture apart: %s', (_, lines, totals) => {
  expect(parseReceipts(lay(lines), '2025-07-01').map(({ total }) => total)).toEqual(totals);
});

test.each([
  ['a second receipt right below the first', [...BILL, ...OTHER], true],
  ['a slip for the same purchase', [...BILL, 'Visa 4.00', 'Tea 4.00', 'Total 4.00'], false],
  [
    'what each counter adds up',
    ['CORNER CAFE', 'Tea 4.00', 'Total 4.00', 'Cake 7.00', 'Total 7.00', 'Grand total 11.00'],
    false,
  ],
  ['the same total, rounded for cash', [...BILL.with(2, 'Total 3.99'), 'Rounding 4.00', 'Credit 4.00'], false],
  ['a tip below the total', [...BILL, 'Tip 1.00', 'Total 5.00'], false],
])('knows whether a picture may hide another receipt: %s', (_, lines, expected) => {
  expect(parseReceipts(lay(lines), '2025-07-01').map(({ mayHideAnother }) => mayHideAnother)).toEqual([expected]);
});
