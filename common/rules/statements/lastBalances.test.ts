import { createLastBalances, toOwnBalances } from './lastBalances.ts';
import { createReader, recognize } from './reading.ts';

const YEAR = 2026;

test.each<[what: string, rows: string, isAsset: boolean, expected: [string, number][]]>([
  [
    'what was booked last on a day, in a file that begins with the latest',
    '2026-03-14,-1,9\n2026-03-14,-2,10\n2026-03-13,-3,12\n2026-03-13,-4,15',
    true,
    [
      ['2026-03-13', 12_00],
      ['2026-03-14', 9_00],
    ],
  ],
  ['the same within a single day', '2026-03-14,-1,9\n2026-03-14,-2,10\n2026-03-14,-3,12', true, [['2026-03-14', 9_00]]],
  [
    'an opening balance for the day before',
    '2026-03-13,,15,Beginning balance\n2026-03-13,-4,11\n2026-03-20,,11,Ending balance',
    true,
    [
      ['2026-03-12', 15_00],
      ['2026-03-13', 11_00],
      ['2026-03-20', 11_00],
    ],
  ],
  [
    'what a card owes above 0',
    '2026-03-13,-4,104\n2026-03-14,-6,110',
    false,
    [
      ['2026-03-13', -104_00],
      ['2026-03-14', -110_00],
    ],
  ],
  ['nothing by available credit', '2026-03-13,-4,1996\n2026-03-14,-6,1990', false, []],
  ['nothing by a column that goes its own way', '2026-03-13,-4,100\n2026-03-14,-6,70\n2026-03-15,-1,50', true, []],
])('a column of balances tells %s', (_, rows, isAsset, expected) => {
  const { lines, reading } = recognize(
    `Date,Amount,Balance,Payee\n${rows.replace(/^([^,]*,[^,]*,[^,\n]*)$/gm, '$1,Shop')}`,
    YEAR,
  );
  const balances = createLastBalances(reading);
  for (const line of lines) balances.add(createReader(reading, YEAR)(line), line.cells);
  const [said] = Object.values(balances.listDays());
  expect(said ? toOwnBalances(said, isAsset) : []).toEqual(expected);
});
