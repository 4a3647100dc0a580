import type { Words } from './joinLines.ts';
import { parseReceipts } from './parseReceipts.ts';

/** Words where a text has them: two blanks part them, and an empty line leaves a gap. `lift` moves the amounts up. */
const lay = (text: string, lift = 0) =>
  text.split('\n').flatMap((line, index) =>
    [...line.matchAll(/\S+(?: \S+)*/g)].map(([piece], place, { [place]: match }): Words => {
      const width = 10 * piece.length;
      const y = 30 * index - (/^[\d.]+$/.test(piece) ? lift : 0);
      return { text: piece, x: 10 * match!.index + width / 2, y, width, height: 20, slope: 0 };
    }),
  );

const readTotals = (text: string, lift?: number) =>
  parseReceipts(lay(text, lift), '2025-07-01').map(({ merchantName, total }) => [merchantName, total]);

const BILL = 'CORNER CAFE\nTea   4.00\nTotal 4.00';
const OTHER = 'BOLT & BEAM\nScrews  7.00\nTotal  7.00';
const GAP = '\n\n\n\n';

test.each([
  ['two of two shops', [BILL, OTHER].join(GAP), [400, 700]],
  [
    'two side by side',
    `
CORNER CAFE                 BOLT & BEAM
Tea           4.00          Screws         7.00
Total         4.00          Hammer        19.00
                            Total         26.00`,
    [400, 2600],
  ],
  ['a bill and the slip for it', [BILL, 'CORNER CAFE\nVisa\nTotal 4.00'].join(GAP), [400]],
  ['a copy behind another receipt', [BILL, OTHER, BILL].join(GAP), [400, 700]],
  // Each of the gaps parts it anew.
  ['a long list of sums', Array.from({ length: 40 }, () => 'Total 5.00').join(GAP), [500]],
])('tells the receipts of one picture apart: %s', (_, text, totals) => {
  expect(readTotals(text).map(([, total]) => total)).toEqual(totals);
});

test.each([
  [
    'a bill that lists what was paid beside what it cost',
    `
Harborview Inn
212 Ocean Drive, Monterey, CA 93940
Guest: Alex Morgan        Folio 88213

06/12/2025  Room charge          189.00
06/12/2025  Occupancy tax         21.74
06/13/2025  Breakfast             36.00
06/14/2025  Visa ending 4821    -246.74



Charges     246.74
Credits     246.74
Balance due   0.00`,
    ['Harborview Inn', 24_674],
  ],
  [
    'parts and labor side by side, with the total below both',
    `
Gus's Garage
Bill to: Alex Morgan

Parts                         Labor
Oil filter       12.50        Oil change        35.00
Brake pads       58.75        Front brakes     120.00
Parts total      71.25        Labor total      155.00


                              Sales tax         14.20
                              TOTAL DUE        240.45`,
    ["Gus's Garage", 24_045],
  ],
  [
    'tips that a restaurant suggests',
    `
HARBOR GRILL
06/18/2025
Clam Chowder     18.00
Lobster Roll     34.00
Total            52.00



Good            Great
18%             20%
Tip      9.36   Tip     10.40
Total   61.36   Total   62.40`,
    ['Harbor Grill', 5200],
  ],
])('one receipt stays one: %s', (_, text, receipt) => {
  expect(readTotals(text)).toEqual([receipt]);
});

const SHOPPING = `
JUNIPER BAKERY
Sourdough Loaf           8.50
Birthday Cake           34.68
Subtotal                43.18
Tax                      3.42
Total                   46.60`;

test.each([0, 8, 15, 20, -8, -15, -20])('amounts that stand %d points above their words find them', (lift) => {
  expect(readTotals(SHOPPING, lift)).toEqual([['Juniper Bakery', 4660]]);
});

test.each([
  ['a second receipt right below the first', [BILL, OTHER], true],
  ['a slip for the same purchase', [BILL, 'Visa 4.00', 'Tea 4.00', 'Total 4.00'], false],
  [
    'what each counter adds up',
    ['CORNER CAFE', 'Tea 4.00', 'Total 4.00', 'Cake 7.00', 'Total 7.00', 'Grand total 11.00'],
    false,
  ],
  [
    'the same total, rounded for cash',
    ['CORNER CAFE', 'Tea 4.00', 'Total 3.99', 'Rounding 4.00', 'Credit 4.00'],
    false,
  ],
  ['a tip below the total', [BILL, 'Tip 1.00', 'Total 5.00'], false],
])('knows whether a picture may hide another receipt: %s', (_, lines, expected) => {
  const read = parseReceipts(lay(lines.join('\n')), '2025-07-01');
  expect(read.map(({ mayHideAnother }) => mayHideAnother)).toEqual([expected]);
});
