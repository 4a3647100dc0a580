/*
 * Checks what small CSV texts of somebody's bookkeeping tell: transfers between their accounts,
 * parts of splits, tags, and whether people have sorted the rows themselves. Each text goes
 * through `recognize` for its columns and then line by line through a reader. The transfer finder
 * and the name list are asked only after every entry has been added.
 */
import { createNameList, isHistory } from './nameList.ts';
import { createReader, recognize, type Entry } from './reading.ts';
import { createTransferFinder } from './transfers.ts';

const readEntries = (text: string) => {
  const { lines, reading } = recognize(text, 2026);
  // Lines that can't be read come back with a `reason` and are dropped here, so such a line shows
  // up as an entry that is missing from what a test expects.
  return lines.map(createReader(reading, 2026)).filter((entry): entry is Entry => !('reason' in entry));
};

test('what only went from one account of a file to another is told from what was paid', () => {
  const entries = readEntries(`Account,Date,Payee,Category,Amount
Checking,2026-09-13,Transfer : Savings,,-200
Savings,2026-09-13,Transfer : Checking,,200
Checking,2026-09-14,Visa,,-50
Visa,2026-09-14,Payment received,,50
Checking,2026-09-15,Transfer : House,Mortgage,-900
Checking,2026-09-16,Savings,[Savings],-5
Checking,2026-09-16,,To 'Savings',-6
Checking,2026-09-16,Moved,Savings,-8
Savings,2026-09-16,Moved,Checking,8
Checking,2026-09-17,Cafe,Savings,-4
Savings,2026-09-18,Interest,,4`);
  const transfers = createTransferFinder();
  for (const entry of entries) transfers.add(entry);
  // No row has House in its Account column, so that payment stays. So do Cafe and Interest: the 4
  // that Savings gets comes a day after the 4 spent, and nothing in its row points to Checking.
  expect(entries.filter((entry) => !transfers.has(entry)).map(({ merchant }) => merchant)).toEqual([
    'Payment received',
    'Transfer : House',
    'Cafe',
    'Interest',
  ]);
});

test.each([
  [
    'a column of their own for the amounts of parts',
    `Account,Date,Payee,Notes,Category,Amount,Split_Amount
Card,2026-09-14,Shop,,,-850,0
Card,2026-09-14,Shop,veg,Groceries,0,-600
Card,2026-09-14,Shop,soap,Cleaning,0,-250
Card,2026-09-15,Cafe,,Coffee,-4,0`,
    [
      ['Split 1', 0, ''],
      ['Split 1, part 1', -600, 'veg'],
      ['Split 1, part 2', -250, 'soap'],
      ['', -4, ''],
    ],
  ],
  [
    'the place of each part in its memo',
    `Account,Date,Payee,Category,Memo,Outflow,Inflow
Card,2026-09-14,Shop,Groceries,Split (1/2) veg,600,0
Card,2026-09-14,Shop,Cleaning,Split (2/2) soap,250,0
Card,2026-09-15,Cafe,Coffee,,4,0`,
    [
      ['Split 1, part 1', -600, 'veg'],
      ['Split 1, part 2', -250, 'soap'],
      ['', -4, ''],
    ],
  ],
])('knows the parts of a split by %s', (_, text, expected) => {
  // The row with the whole -850 counts as 0, since its parts, -600 and -250, already come to that.
  // In the other case no row has the total, and the mark "Split (1/2)" is taken out of the notes.
  expect(readEntries(text).map(({ split, cents, notes }) => [split, cents / 100, notes])).toEqual(expected);
});

// A comma also separates cells, so tags parted by it have to stand in quotes.
test.each(['Tax;Trip', 'Tax|Trip', '"Tax, Trip"'])('parts the tags of %s', (tags) => {
  expect(readEntries(`Date,Payee,Amount,Tags\n2026-09-14,Shop,-4,${tags}`)[0]?.tags).toEqual(['Tax', 'Trip']);
});

test.each<[string, boolean, string[]]>([
  ['a list of somebody’s own', true, ['Date,Item,Category,Cost', '2026-09-13,Food,Home,25', '2026-09-14,Gas,Car,31']],
  [
    'one in which some rows only say how they were paid',
    true,
    ['Date,Item,Category,Amount,Paid with', '2026-09-13,Food,Home,-25,Visa', '2026-09-14,,Car,-31,Cash'],
  ],
  ['a list that sorts nothing', false, ['Date,Item,Cost', '2026-09-13,Food,25', '2026-09-14,Gas,31']],
  [
    'a file with posting days',
    false,
    ['Date,Post Date,Description,Category,Amount', '2026-09-13,2026-09-14,CAFE,Food,-25'],
  ],
  ['one with a status', false, ['Date,Merchant,Category,Status,Amount', '2026-09-13,Cafe,Food,Posted,-25']],
  ['one with references', false, ['Date,Description,Category,Amount', '2026-09-13,CAFE #1042,Food,-25']],
  ['one in capitals', false, ['Date,Description,Category,Type,Amount', '2026-09-13,CORNER CAFE,Food,Sale,-25']],
  [
    'one of two cards, which only have numbers',
    false,
    ['Date,Account #,Description,Category,Amount', '2026-09-13,-11001,CAFE,Food,-25', '2026-09-14,-11002,ZOO,Fun,-9'],
  ],
])('knows whether people have sorted what is in %s: %j', (_, expected, lines) => {
  const text = lines.join('\n');
  const names = createNameList(recognize(text, 2026).reading.columns);
  for (const entry of readEntries(text)) names.add(entry);
  expect(isHistory(names.list())).toBe(expected);
});
