/*
 * Reads small CSV texts from heading to balances and checks which rows are booked, which are held
 * back as pending, and from what day an amount is in the balance. One result of `recognize` serves
 * both the row reader and the collector of balances, and the collector gets the entries in file
 * order, together with their raw cells.
 */
import { createLastBalances } from './lastBalances.ts';
import { createReader, recognize } from './reading.ts';

function read(text: string) {
  const { lines, reading } = recognize(text, 2026);
  const balances = createLastBalances(reading);
  const entries = lines.map((line) => {
    // The reader is made anew for each line, so what tells pending rows apart has to come from
    // `reading` or the line itself, not from rows read before.
    const entry = createReader(reading, 2026)(line);
    balances.add(entry, line.cells);
    return entry;
  });
  return { rows: entries.map((entry) => ('reason' in entry ? entry.reason : entry.cents / 100)), balances, entries };
}

const PENDING = 'Pending, and come with a later file';

// A balance cell with only a blank counts as empty. In the fourth case, 96 - 20 - 5 - 4 = 67
// stands on one row of the day, so the other row without a balance is booked too.
test.each<[what: string, rows: string[], expected: unknown[]]>([
  [
    'the newest rows, where all others have a balance',
    ['2026-09-14,HOTEL,-125,', '2026-09-13,CAFE,-4, ', '2026-09-12,SHOP,-20,76', '2026-09-11,ANN,96,96'],
    [PENDING, PENDING, -20, 96],
  ],
  [
    'the same in a file that begins with the oldest',
    ['2026-09-11,ANN,96,96', '2026-09-12,SHOP,-20,76', '2026-09-14,HOTEL,-125,'],
    [96, -20, PENDING],
  ],
  [
    'what has no day yet, though it is in the balance',
    ['Pending,HOTEL,-6,70', '2026-09-12,SHOP,-20,76', '2026-09-11,ANN,96,96'],
    [PENDING, -20, 96],
  ],
  [
    'nothing where a balance stands once for each day',
    ['2026-09-14,HOTEL,-5,', '2026-09-14,CAFE,-4,67', '2026-09-12,SHOP,-20,', '2026-09-11,ANN,96,96'],
    [-5, -4, -20, 96],
  ],
  [
    'nothing where somebody stopped writing balances',
    ['2026-07-11,ANN,96,96', '2026-08-12,SHOP,-20,', '2026-09-14,HOTEL,-5,'],
    [96, -20, -5],
  ],
])('takes for pending %s', (_, rows, expected) => {
  expect(read(['Date,Description,Amount,Balance', ...rows].join('\n')).rows).toEqual(expected);
});

test('what has moved the balance is booked, whatever its status says', () => {
  const purchase = '2026-09-14,Etsy,Payment,Completed,-45.10,-45.10';
  const funding = '2026-09-14,,Bank Deposit,Pending,45.10,0.00';
  const others = [
    '2026-09-13,Hotel,Authorization,Pending,-200.00,0.00',
    '2026-09-12,Ann,Payment,Completed,-30.00,0.00',
    '2026-09-11,Ben,Payment,Completed,30.00,30.00',
  ];
  const head = 'Date,Name,Type,Status,Amount,Balance';
  // Both orders of the same day must work: from 0.00, the purchase leads to -45.10 and the funding
  // back to 0.00. The hotel's -200.00 leaves the balance at 0.00, so it stays pending.
  for (const [pair, expected] of [
    [
      [purchase, funding],
      [-45.1, 45.1],
    ],
    [
      [funding, purchase],
      [45.1, -45.1],
    ],
  ] as const) {
    const { rows, balances } = read([head, ...pair, ...others].join('\n'));
    expect(rows).toEqual([...expected, PENDING, -30, 30]);
    expect(balances.list()).toEqual({ '': 0 });
  }
});

test('what a wallet took from a bank moves none of its own money, whose balance may stand below all rows', () => {
  const { rows, entries, balances } =
    read(`ID,Datetime,Type,Note,Amount (total),Funding Source,Beginning Balance,Ending Balance
,,,,,,$20.00,
1,2026-09-02T03:35:16,Payment,Pizza,+ $30.00,,,
2,2026-09-05T12:15:10,Payment,Rent,"- $1,200.00",First Checking *1234,,
3,2026-09-06T09:00:00,Payment,Taxi,- $40.00,Wallet balance,,
,,,,,,,$10.00`);
  expect(rows).toEqual(['Balances alone', 30, -1200, -40, 'Balances alone']);
  const moved = entries.flatMap((entry) => ('cents' in entry ? [[entry.cents / 100, entry.inBalanceFrom]] : []));
  // `null` marks what never enters the wallet's balance, while `undefined` sets no separate day.
  // Without the rent, 20 + 30 - 40 gives the 10.00 of the last row.
  expect(moved).toEqual([
    [30, undefined],
    [-1200, null],
    [-40, undefined],
  ]);
  expect(balances.listDays()).toEqual({ '': { isOwed: false, days: [['2026-09-06', 10_00]] } });
});

test('where a file tells both days, a purchase is of the first and in the balance from the second', () => {
  const { entries, balances } = read(`Posting Date,Transaction Date,Description,Amount,Balance
09/14/2026,09/11/2026,HOTEL,-20.00,70.00
09/12/2026,09/12/2026,CAFE,-4.00,90.00
09/11/2026,09/10/2026,SHOP,-6.00,94.00`);
  expect(entries).toMatchObject([
    { date: '2026-09-11', inBalanceFrom: '2026-09-14' },
    { date: '2026-09-12', inBalanceFrom: '2026-09-12' },
    { date: '2026-09-10', inBalanceFrom: '2026-09-11' },
  ]);
  // Balances go by the posting date, oldest first, though the file begins with the newest: 70.00
  // belongs to the 14th, not to the 11th, when the hotel was paid.
  expect(balances.listDays()['']?.days).toEqual([
    ['2026-09-11', 94_00],
    ['2026-09-12', 90_00],
    ['2026-09-14', 70_00],
  ]);
});
