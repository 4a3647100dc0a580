/*
 * Checks which balances a file proves for each day and which of them count for a kind of account.
 * Rows go through a reader into `createLastBalances`, in the order of the file because each
 * balance is compared with the one before it, and `toOwnBalances` then turns the result into the
 * account's own sign.
 */
import { createLastBalances, toOwnBalances } from './lastBalances.ts';
import { createReader, recognize } from './reading.ts';

const YEAR = 2026;

const [CHECKING, CARD] = [
  { type: 'depository', isAsset: true },
  { type: 'credit', isAsset: false },
];

test.each<[what: string, rows: string, account: typeof CHECKING, expected: [string, number][]]>([
  [
    'what was booked last on a day, in a file that begins with the latest',
    '2026-03-14,-1,9\n2026-03-14,-2,10\n2026-03-13,-3,12\n2026-03-13,-4,15',
    CHECKING,
    [
      ['2026-03-13', 12_00],
      ['2026-03-14', 9_00],
    ],
  ],
  [
    'the same within a single day',
    '2026-03-14,-1,9\n2026-03-14,-2,10\n2026-03-14,-3,12',
    CHECKING,
    [['2026-03-14', 9_00]],
  ],
  [
    'an opening balance for the day before',
    '2026-03-13,,15,Beginning balance\n2026-03-13,-4,11\n2026-03-20,,11,Ending balance',
    CHECKING,
    [
      ['2026-03-12', 15_00],
      ['2026-03-13', 11_00],
      ['2026-03-20', 11_00],
    ],
  ],
  [
    'what a card owes above 0',
    '2026-03-13,-4,104\n2026-03-14,-6,110',
    CARD,
    [
      ['2026-03-13', -104_00],
      ['2026-03-14', -110_00],
    ],
  ],
  ['nothing by available credit', '2026-03-13,-4,1996\n2026-03-14,-6,1990', CARD, []],
  ['nothing by a column that goes its own way', '2026-03-13,-4,100\n2026-03-14,-6,70\n2026-03-15,-1,50', CHECKING, []],
])('a column of balances tells %s', (_, rows, account, expected) => {
  // Rows of three cells get a payee here; those that bring a text of their own, such as "Beginning
  // balance", keep it.
  const { lines, reading } = recognize(
    `Date,Amount,Balance,Payee\n${rows.replace(/^([^,]*,[^,]*,[^,\n]*)$/gm, '$1,Shop')}`,
    YEAR,
  );
  const balances = createLastBalances(reading);
  for (const line of lines) balances.add(createReader(reading, YEAR)(line), line.cells);
  const [said] = Object.values(balances.listDays());
  // An account whose balances don't follow its amounts is left out of `listDays`, so `said` is
  // undefined: -6 and -1 can't explain 100, 70, 50. Available credit does follow them, but 1996
  // and 1990 above 0 are no debts.
  expect(said ? toOwnBalances(said, account) : []).toEqual(expected);
});

test('what is left beside shares is only the cash of an investment account, but all that a wallet has', () => {
  const rows = ['2026-03-13,100,0,Transfer,100', '2026-03-14,-60,0,Withdrawn,40'];
  const { lines, reading } = recognize(['Date,Amount,Quantity,Description,Cash Balance', ...rows].join('\n'), YEAR);
  const balances = createLastBalances(reading);
  for (const line of lines) balances.add(createReader(reading, YEAR)(line), line.cells);
  const said = balances.listDays()['']!;
  // The Quantity column marks these balances as cash, which matters only to a brokerage account.
  expect(toOwnBalances(said, { type: 'brokerage', isAsset: true })).toEqual([]);
  expect(toOwnBalances(said, CHECKING).at(-1)).toEqual(['2026-03-14', 40_00]);
});
