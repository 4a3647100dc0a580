/*
 * Checks how each due date of a bill is told in a month: as paid, missed, open, or not at all. The
 * tests share one path: they put payments into a fresh ledger, declare the bill through the same
 * mutation as the app, change what is known (an account, a connection, a file, the clock) and read
 * the months as short rows. Many compare those rows with a reading made earlier in the same test,
 * so the order of steps matters. Moving the clock decides whether a due date counts as gone by, so
 * a reading only holds for the clock set before it.
 */
import { shiftDay } from '../frame/dates.ts';
import { endOfMonth } from '../frame/months.ts';
import type { UpdateRecurrenceFieldsInput } from '../generated/resolvers.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { importHistory } from '../testing/importFile.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { linkBank } from '../testing/visitBank.ts';

interface Item {
  date: string;
  amount: number | null;
  isCompleted: boolean;
  isMissed: boolean;
  isPast: boolean;
  stream: { name: string };
}

/**
 * Liabilities are asked for too, as the card tests at the end read a card's bills through this
 * query and not only those of merchants.
 */
const ITEMS = `query ($startDate: Date!, $endDate: Date!) {
  recurringTransactionItems(startDate: $startDate, endDate: $endDate, includeLiabilities: true) {
    date amount isCompleted isMissed isPast stream { name }
  }
}`;
const FORMER = `query ($merchantId: ID!) {
  merchant(id: $merchantId) {
    recurringTransactionStream { id }
    formerRecurringTransactionStream { frequency amount baseDate }
  }
}`;
const DELETE_HISTORY = `mutation ($input: DeleteTransactionsInput!) { deleteTransactions(input: $input) { success } }`;
const DELETE_CONNECTION = `mutation ($id: ID!) { deleteCredential(input: { credentialId: $id }) { deleted } }`;

const server = setUpTestServer();
/**
 * Replaced before each test. The helpers below look it up when they are called, so they work on
 * the ledger of the running test.
 */
let home: Ledger;

// Emptying the streams leaves only those a test declares or causes, so that expected months can be
// written out in full.
beforeEach(async () => {
  home = await createLedger(server);
  await home.scope.db.deleteFrom('recurringStream').execute();
});

/**
 * Adds the merchant if the name is new, which is how a bill such as "Never Paid" can be declared
 * without any payment.
 */
const merchantId = (name: string) => findOrAddMerchant(home.scope, name, 'name');

/**
 * The given fields are spread last, and a call may name just one of them, such as isActive: the
 * rest of the bill stays as it was. Checking the errors here makes a refused change fail at once
 * instead of as a puzzling month later.
 */
const repeat = async (name: string, recurrence: UpdateRecurrenceFieldsInput) =>
  expect(
    await home.mutate('Common_RecurringUpdateMerchant', {
      input: { merchantId: await merchantId(name), recurrence: { isRecurring: true, ...recurrence } },
    }),
  ).toMatchObject({ errors: null });

/** What a month says of each due date. */
async function read(month: string) {
  const range = { startDate: `${month}-01`, endDate: endOfMonth(`${month}-01`) };
  const { recurringTransactionItems: items } = await home.graphql<{ recurringTransactionItems: Item[] }>(ITEMS, range);
  // A paid Rent of 5 March reads "05 Rent -1000 paid". Being completed is asked first, so "missed"
  // stands only for unpaid items, and "open" for what is neither. A null amount would leave an
  // empty place between two spaces.
  return items.map(({ date, amount, isCompleted, isMissed, stream }) =>
    [date.slice(8), stream.name, amount, isCompleted ? 'paid' : isMissed ? 'missed' : 'open'].join(' '),
  );
}

/**
 * The result has one list for each month, in the order asked for. A month without items gives an
 * empty list, so a due date that is no longer claimed shows as [].
 */
const readAll = async (...months: string[]) => Promise.all(months.map(read));

const removeAccount = (id: string) => home.graphql(`mutation { deleteAccount(id: "${id}") { deleted } }`);
const restoreAccount = (id: string) =>
  home.graphql(`mutation { undeleteAccount(input: { id: "${id}" }) { undeleted } }`);

/**
 * Sorted by id, so that two readings can be compared as whole lists.
 */
const readStreams = () => home.scope.db.selectFrom('recurringStream').selectAll().orderBy('id').execute();

/** The rent of each month from January on, from one account. */
async function payRent(months: string[], subtype = 'checking') {
  for (const month of months) {
    await home.add('Rent', -1000, 'rent', { date: `${month}-05`, accountId: home.accountId(subtype) });
  }
}

test('what was said not to be recurring comes back as a whole, and the form still knows it', async () => {
  await payRent(['2026-01', '2026-02', '2026-03']);
  // Neither the amount nor the day fits the bill of -1000 on the 5th. It belongs to the bill only
  // because it is marked by hand in the next step, and that choice has to survive the round trip
  // too.
  const chosen = await home.add('Rent', -30, 'rent', { date: '2026-02-20' });
  await home.mutate('Mobile_UpdateTransactionDetailScreen', { input: { id: chosen, isRecurring: true } });
  await repeat('Rent', { frequency: 'monthly', baseDate: '2026-01-05', amount: -1000, isActive: false });
  // Takes together the streams, the months as read, the stored matches and the number of
  // transactions listed as recurring, so that a loss in one of them can't hide behind the others.
  const readState = async () => [
    await readStreams(),
    await readAll('2026-01', '2026-02', '2026-03'),
    await home.scope.db.selectFrom('recurringMatch').selectAll().orderBy('date').execute(),
    (await home.list({ isRecurring: true })).length,
  ];
  const before = await readState();
  const [{ id: streamId } = { id: '' }] = await readStreams();

  await home.graphql('Common_MarkAsNotRecurring', { streamId });
  expect(await readAll('2026-01', '2026-02', '2026-03')).toEqual([[], [], []]);
  // The stream is gone for the merchant, but its terms are still given as the former ones, which
  // is what a form can be filled from.
  expect(await home.graphql(FORMER, { merchantId: await merchantId('Rent') })).toMatchObject({
    merchant: {
      recurringTransactionStream: null,
      formerRecurringTransactionStream: { frequency: 'monthly', amount: -1000, baseDate: '2026-01-05' },
    },
  });

  // Approving the same stream id undoes the marking. The bill was inactive before and has to be
  // inactive again, as the whole state is compared.
  await home.graphql('Common_ReviewStream', { input: { streamId, reviewStatus: 'approved' } });
  expect(await readState()).toEqual(before);
});

test('what fell due while a bill was canceled is never missed, also once it goes on', async () => {
  await payRent(['2026-01', '2026-02']);
  await repeat('Rent', { frequency: 'monthly', baseDate: '2026-01-05', amount: -1000 });
  const months = ['2026-02', '2026-03', '2026-04', '2026-05', '2026-06', '2026-07'];
  const before = await readAll(...months);
  expect(before.slice(0, 2)).toEqual([['05 Rent -1000 paid'], ['05 Rent -1000 missed']]);
  // By mistake.
  await repeat('Rent', { isActive: false });
  // Canceled and resumed under the same clock, so nothing fell due in between. March has to be
  // missed again, as before.
  await repeat('Rent', { isActive: true });
  expect(await readAll(...months)).toEqual(before);

  await repeat('Rent', { isActive: false });
  // This time the clock moves on while the bill is canceled, and one rent is paid meanwhile.
  home.setClock('2026-06-03T12:00:00Z');
  await payRent(['2026-04']);
  await repeat('Rent', { isActive: true });
  const open = ['05 Rent -1000 open'];
  // April shows because it was paid. May fell due during the break and is left out, and so is
  // March, which had been missed before it. On 3 June the bill of 5 June is still to come, so it
  // is open.
  expect(await readAll(...months)).toEqual([['05 Rent -1000 paid'], [], ['05 Rent -1000 paid'], [], open, open]);
});

test('nothing is claimed of days whose history was deleted, by whatever kinds', async () => {
  await payRent(['2026-01', '2026-02', '2026-03']);
  await home.add('Insurance', -600, 'insurance', { date: '2025-11-10' });
  await home.add('Corner Shop', -1, 'groceries', { date: '2025-10-01', accountId: home.accountId('savings') });
  // Makes the rents and the insurance look as if a bank had brought them. The shop's -1 is exactly
  // -100 cents, not below it, and stays manual.
  await home.scope.db.updateTable('transaction').set({ isManual: false }).where('cents', '<', -100).execute();
  await repeat('Rent', { frequency: 'monthly', baseDate: '2026-01-05', amount: -1000 });
  await repeat('Insurance', { frequency: 'yearly', baseDate: '2025-11-10', amount: -600 });
  await repeat('Never Paid', { frequency: 'monthly', baseDate: '2025-12-12', amount: -10 });
  expect(await readAll('2025-11', '2026-02')).toEqual([
    ['10 Insurance -600 paid'],
    ['05 Rent -1000 paid', '12 Never Paid -10 missed'],
  ]);

  // The three are the rents of January and February and the insurance of November. The rent of 5
  // March lies after the limit, and the manual row of the shop isn't counted.
  const input = { beforeDate: '2026-03-01', includeSynced: true, expectedAffectedTransactionsCount: 3 };
  expect(await home.mutate(DELETE_HISTORY, { input })).toMatchObject({ success: true });
  // The deleted payments leave no missed bills behind in November and February. "Never Paid" had
  // no payments to lose, so it is still missed, and the dates to come stay open for all three
  // bills.
  expect(await readAll('2025-11', '2026-02', '2026-03', '2026-11')).toEqual([
    [],
    ['12 Never Paid -10 missed'],
    ['05 Rent -1000 paid', '12 Never Paid -10 missed'],
    ['05 Rent -1000 open', '10 Insurance -600 open', '12 Never Paid -10 open'],
  ]);
});

test('nothing is claimed of days before the account that pays was there', async () => {
  // This older row belongs to savings, which doesn't pay the rent, so it must not make the months
  // since October count as known for the bill.
  await home.add('Corner Shop', -1, 'groceries', { date: '2025-10-01', accountId: home.accountId('savings') });
  await home.add('Corner Shop', -1, 'groceries', { date: '2026-02-20' });
  await payRent(['2026-03']);
  await repeat('Rent', { frequency: 'monthly', baseDate: '2025-06-05', amount: -1000 });
  // The bill is said to run since June 2025, but 5 January and 5 February both lie before the row
  // of 20 February. They are left out instead of being called missed.
  expect(await readAll('2026-01', '2026-02', '2026-03', '2026-04')).toEqual([
    [],
    [],
    ['05 Rent -1000 paid'],
    ['05 Rent -1000 open'],
  ]);
});

test('what an account has paid is never missed once it is deleted, and is back when it is restored', async () => {
  await home.add('Corner Shop', -1, 'groceries', { date: '2025-10-01' });
  await payRent(['2026-01', '2026-02'], 'savings');
  await payRent(['2026-03']);
  await repeat('Rent', { frequency: 'monthly', baseDate: '2025-12-05', amount: -1000 });
  const months = ['2025-12', '2026-01', '2026-02', '2026-03'];
  const before = await readAll(...months);
  // December is missed because nothing paid it, while January and February are paid from savings
  // and March from checking. This mix is what the restored account has to bring back.
  expect(before).toEqual([['05 Rent -1000 missed'], ...Array<string[]>(3).fill(['05 Rent -1000 paid'])]);

  await removeAccount(home.accountId('savings'));
  // With savings go its two payments and also the missed December. Only the rent that checking
  // paid is still claimed.
  expect(await readAll(...months)).toEqual([[], [], [], ['05 Rent -1000 paid']]);
  await restoreAccount(home.accountId('savings'));
  expect(await readAll(...months)).toEqual(before);
});

// Each case gives its name for the title, the changes to the connection or to the account, and
// isOver where no more bills are expected from it. Only the closed account has that, as its bill
// isn't awaited for months.
test.each([
  ['its bank was disconnected', { connection: { syncDisabledAt: '2026-03-18T12:00:00Z' } }],
  ['its bank wants a new sign-in', { connection: { updateRequired: true } }],
  [
    'its bank tells of balances alone',
    {
      connection: { trouble: '{"transactions":{"since":"2026-03-18T12:00:00Z","code":"INTERNAL_SERVER_ERROR"}}' },
      account: { balanceUpdatedAt: '2026-07-20T12:00:00Z' },
    },
  ],
  ['its bank no longer shares it', { account: { dataProviderDeactivatedAt: '2026-03-18T12:00:00Z' } }],
  ['it was closed', { account: { closedOn: '2026-03-18' }, isOver: true }],
  ['its history came from a file', { account: { credentialId: null } }],
])(
  'what an account would have paid is due until there is news of it, for three months at most, since %s',
  async (_, { connection, account, isOver }: { connection?: object; account?: object; isOver?: boolean }) => {
    const { db } = home.scope;
    await payRent(['2026-01', '2026-02', '2026-03']);
    // As banks and files bring them.
    await db.updateTable('transaction').set({ isManual: false }).execute();
    await repeat('Rent', { frequency: 'monthly', baseDate: '2026-01-05', amount: -1000 });
    // Not run by itself: it becomes a subquery of the update below. The cast only tells the types
    // that the id isn't null here.
    const checking = db.selectFrom('account').select('credentialId').where('id', '=', home.accountId('checking'));
    if (connection) {
      await db
        .updateTable('credential')
        .set(connection)
        .where('id', '=', checking.$castTo<{ credentialId: string }>())
        .execute();
    }
    // Sets the last news of all accounts to 18 March. This has to come before the changes of the
    // case, since the one with balances alone overwrites it with a later date for checking.
    await db.updateTable('account').set({ balanceUpdatedAt: '2026-03-18T12:00:00Z' }).execute();
    if (account) await db.updateTable('account').set(account).where('id', '=', home.accountId('checking')).execute();
    const open = isOver ? [] : ['05 Rent -1000 open'];
    // Two months after the last news, the rents of April and May have gone by but are open, not
    // missed, as nobody can tell whether they were paid.
    home.setClock('2026-05-20T12:00:00Z');
    expect(await readAll('2026-03', '2026-04', '2026-05', '2026-06')).toEqual([
      ['05 Rent -1000 paid'],
      open,
      open,
      open,
    ]);
    // Four months after the last news, the wait is over: the dates gone by are dropped without
    // being called missed, while that of August, still to come, stays open unless the account was
    // closed.
    home.setClock('2026-07-20T12:00:00Z');
    expect(await readAll('2026-04', '2026-05', '2026-06', '2026-07', '2026-08')).toEqual([[], [], [], [], open]);

    // Whoever pays from elsewhere since then is told again of what is missing, but not of the months between.
    await payRent(['2026-06'], 'savings');
    expect(await readAll('2026-04', '2026-05', '2026-06', '2026-07')).toEqual([
      [],
      [],
      ['05 Rent -1000 paid'],
      ['05 Rent -1000 missed'],
    ]);
  },
);

test('a bill that two accounts pay in turn waits for the news of both, and one that has moved only for those of the new one', async () => {
  const { db } = home.scope;
  // Without connections, an account is heard of only through the rows that a test brings for it.
  await db.updateTable('account').set({ credentialId: null }).execute();
  const bringRent = async (accounts: string[], name: string) => {
    // Each account in the list pays one month, counted from 5 November: four names give the
    // payments of November, December, January and February.
    for (const [index, account] of accounts.entries()) {
      await home.bring(name, -1000, shiftDay('2025-11-05', { months: index }), { account });
    }
    await repeat(name, { frequency: 'monthly', baseDate: '2025-11-05', amount: -1000 });
  };
  await bringRent(['checking', 'savings', 'checking', 'savings'], 'Taking Turns');
  await bringRent(['checking', 'checking', 'savings', 'savings'], 'Moved');
  // Nothing more is known of the other account than until January.
  await home.bring('Corner Shop', -9, '2026-03-17', { account: 'savings' });
  // Savings now has news from after 5 March. It paid the last two bills of "Moved", so that one is
  // missed. "Taking Turns" was also paid by checking, last in January, and goes on waiting for it.
  expect(await read('2026-03')).toEqual(['05 Moved -1000 missed', '05 Taking Turns -1000 open']);
  await home.bring('Corner Shop', -9, '2026-03-17');
  expect(await read('2026-03')).toEqual(['05 Moved -1000 missed', '05 Taking Turns -1000 missed']);
});

test('a bill that was never paid waits for the news of what pays the others', async () => {
  await home.scope.db.updateTable('account').set({ credentialId: null }).execute();
  for (const month of ['2025-12', '2026-01', '2026-02']) await home.bring('Rent', -1000, `${month}-05`);
  await repeat('Rent', { frequency: 'monthly', baseDate: '2025-12-05', amount: -1000 });
  await repeat('Never Paid', { frequency: 'monthly', baseDate: '2026-03-06', amount: -10 });
  // The last rows are of 5 February, so nothing is known of March. The bill without payments has
  // no payer of its own, yet it waits just as the rent does.
  expect(await read('2026-03')).toEqual(['05 Rent -1000 open', '06 Never Paid -10 open']);
  await home.bring('Corner Shop', -9, '2026-03-17');
  expect(await read('2026-03')).toEqual(['05 Rent -1000 missed', '06 Never Paid -10 missed']);
});

test('an account that is there twice is heard of from either', async () => {
  const { db } = home.scope;
  // Its history came from a file, and then its bank was linked.
  const old = db.updateTable('account').where('id', '=', home.accountId('checking'));
  await old.set({ credentialId: null }).execute();
  // Both accounts hold the same three rents, one day apart, as happens when one real account is
  // there twice.
  for (const [day, account] of Object.entries({ '05': 'checking', '06': 'savings' })) {
    for (const month of ['2025-12', '2026-01', '2026-02'])
      await home.bring('Rent', -1000, `${month}-${day}`, { account });
  }
  await repeat('Rent', { frequency: 'monthly', baseDate: '2025-12-05', amount: -1000 });
  const expected = [['05 Rent -1000 paid'], ['05 Rent -1000 missed'], ['05 Rent -1000 open']];
  // The rows of checking end in February and it has no connection, yet the rent of March is
  // missed: the other account is enough to tell.
  expect(await readAll('2026-02', '2026-03', '2026-04')).toEqual(expected);
  // Closing the copy from the file must not end the bill, as its twin goes on. April therefore
  // stays open.
  await old.set({ closedOn: '2026-03-01' }).execute();
  expect(await readAll('2026-02', '2026-03', '2026-04')).toEqual(expected);
});

const SUMS = `query ($startDate: Date!, $endDate: Date!) {
  aggregatedRecurringItems(startDate: $startDate, endDate: $endDate, groupBy: "status") {
    groups { groupBy { status } results { isLate stream { name } } summary { expense { total remaining } } }
  }
  recurringTransactionStreams(includePending: true) { nextForecastedTransaction { date } }
}`;

interface Sums {
  aggregatedRecurringItems: {
    groups: {
      groupBy: { status: string };
      results: { isLate: boolean; stream: { name: string } }[];
      summary: { expense: { total: number; remaining: number } };
    }[];
  };
  recurringTransactionStreams: { nextForecastedTransaction: { date: string } }[];
}

test("a month's bills and their sums stay the same until the next file, which tells what was paid", async () => {
  const { db } = home.scope;
  await db.updateTable('account').set({ credentialId: null }).execute();
  const bills = { Rent: ['01', -1000], Power: ['12', -80], Phone: ['20', -45], Gym: ['25', -30] } as const;
  // The shop's row on the 28th ends each file, so the month counts as known up to that day, also
  // for bills the file doesn't have.
  const bringFile = async (month: string, names: (keyof typeof bills)[]) => {
    for (const name of names) await home.bring(name, bills[name][1], `${month}-${bills[name][0]}`);
    await home.bring('Corner Shop', -9, `${month}-28`);
  };
  const names = Object.keys(bills) as (keyof typeof bills)[];
  for (const month of ['2026-01', '2026-02']) await bringFile(month, names);
  for (const name of names) {
    await repeat(name, { frequency: 'monthly', baseDate: `2026-01-${bills[name][0]}`, amount: bills[name][1] });
  }
  // A stream that is still pending is not part of the month's groups or sums, but the query for
  // streams includes it, so its next date is checked as well.
  await db
    .updateTable('recurringStream')
    .set({ reviewStatus: 'pending' })
    .where('merchantId', '=', await merchantId('Gym'))
    .execute();

  const readMarch = async (today: string) => {
    home.setClock(`${today}T12:00:00Z`);
    const range = { startDate: '2026-03-01', endDate: '2026-03-31' };
    const { aggregatedRecurringItems: month, ...all } = await home.graphql<Sums>(SUMS, range);
    // What may have been paid already is nothing to wait for.
    for (const { nextForecastedTransaction: next } of all.recurringTransactionStreams) {
      // Dates written as year, month and day sort as text in the order of time, so comparing
      // strings is enough.
      expect(next.date >= today).toBe(true);
    }
    return month.groups.flatMap(({ groupBy: { status }, results, summary: { expense } }) =>
      results.length > 0
        ? `${status}: ${results.map(({ stream, isLate }) => stream.name + (isLate ? ' (late)' : '')).join(', ')}, ${expense.total}`
        : [],
    );
  };
  for (const today of ['2026-03-04', '2026-03-16', '2026-03-31', '2026-04-05']) {
    // The files end on 28 February, so on none of these days is a bill late, not even on 5 April.
    // The sum is 1000 + 80 + 45 = 1125, without the 30 of the pending Gym. The day is part of the
    // pair so that a failure names it.
    expect([today, await readMarch(today)]).toEqual([today, ['upcoming: Rent, Power, Phone, -1125']]);
  }
  await bringFile('2026-03', ['Rent', 'Phone']);
  // The new file reaches 28 March and has no Power, which was due on the 12th, so that one is
  // late. The paid ones add up to 1000 + 45 = 1045.
  expect(await readMarch('2026-04-05')).toEqual(['overdue: Power (late), -80', 'completed: Rent, Phone, -1045']);
});

test('with files of whole months, what fell due after a file’s last row is awaited, however late that was brought', async () => {
  await home.scope.db.updateTable('account').set({ credentialId: null }).execute();
  const bringMonths = async (today: string, ...rows: string[]) => {
    home.setClock(`${today}T12:00:00Z`);
    const text = ['Date,Description,Amount', ...rows].join('\n');
    const file = await importHistory(server, home, text, { accountId: home.accountId('checking') });
    // All rows have to be taken as new. Otherwise the months below would be read from fewer rows
    // than the test names.
    expect(file).toMatchObject({ newCount: rows.length });
  };
  await bringMonths('2026-10-01', '2026-08-01,Rent,-1000', '2026-09-01,Rent,-1000', '2026-09-30,Corner Shop,-9');
  await repeat('Rent', { frequency: 'monthly', baseDate: '2026-08-01', amount: -1000 });
  await bringMonths('2026-11-09', '2026-10-01,Rent,-1000', '2026-10-30,Corner Shop,-9');
  // The file was brought on 9 November, but its last row is of 30 October. What counts is that
  // row: the rent of 1 November lies after it and is still open.
  expect(await readAll('2026-10', '2026-11')).toEqual([['01 Rent -1000 paid'], ['01 Rent -1000 open']]);
  // This file reaches 30 November without a rent, which settles that month as missed. The rent of
  // 1 December is now the one that lies after the last row.
  await bringMonths('2026-12-09', '2026-11-30,Corner Shop,-9');
  expect(await readAll('2026-11', '2026-12')).toEqual([['01 Rent -1000 missed'], ['01 Rent -1000 open']]);
});

test('a bill goes with the connection that paid it, and is back when the bank is linked anew', async () => {
  const link = async () => (await linkBank(home, ['checking'], 'ospreyline')).accounts?.[0]?.credential.id ?? '';
  const id = await link();
  // The rows come from the linked bank, so the bill is found by its size: the first transaction
  // listed that takes more than 500.
  const { merchant } = (await home.list()).find(({ amount }) => amount < -500) ?? { merchant: { name: '' } };
  const months = [-1, 0, 1].map((count) => shiftDay('2026-03-01', { months: count }).slice(0, 7));
  await repeat(merchant.name, { frequency: 'monthly', baseDate: '2026-01-01', amount: -700 });
  const before = await readAll(...months);
  // Without a paid item in it, the comparison at the end could hold for months that were empty all
  // along.
  expect(before.flat().filter((row) => row.endsWith('paid')).length).toBeGreaterThan(0);

  await home.graphql(DELETE_CONNECTION, { id });
  expect(await readAll(...months)).toEqual([[], [], []]);
  await link();
  expect(await readAll(...months)).toEqual(before);
});

test("nobody's rent is paid by a partner's, though the bank that had paid it was removed", async () => {
  const months = ['2026-01', '2026-02', '2026-03'];
  await payRent(months);
  for (const month of months) {
    // The partner's rent has the same merchant and nearly the same day, but another amount and
    // another account.
    await home.add('Rent', -900, 'rent', { date: `${month}-06`, accountId: home.accountId('savings') });
  }
  await repeat('Rent', { frequency: 'monthly', baseDate: '2026-01-05', amount: -1000 });
  const before = await readAll(...months, '2026-04');
  expect(before).toEqual([...Array<string[]>(3).fill(['05 Rent -1000 paid']), ['05 Rent -1000 open']]);
  await home.deleteConnectionOf('checking');
  // With the payments of checking gone, the -900 on the 6th must not step in for the -1000 on the
  // 5th. The bill is left out altogether, also in April.
  expect(await readAll(...months, '2026-04')).toEqual([[], [], [], []]);
  await payRent(months, 'savings');
  // A payment with the bill's own amount and day is accepted from savings as well, and brings all
  // four months back.
  expect(await readAll(...months, '2026-04')).toEqual(before);
});

test('a purchase is no early payment of a bill, though the bank that tells of it was linked anew', async () => {
  const [checking, savings] = [home.accountId('checking'), home.accountId('savings')];
  // The same shop gets a bill of -30 on the 25th and purchases of about -27 near the 12th. That of
  // 12 March comes 13 days before the due date and is 3 less, close enough to be mistaken for the
  // bill.
  async function pay(accountId: string) {
    for (const [day, amount] of Object.entries({
      ...{ '2025-12-25': -30, '2026-01-25': -30, '2026-02-25': -30 },
      ...{ '2026-01-12': -27, '2026-02-11': -26, '2026-03-12': -27 },
    })) {
      await home.add('Corner Shop', amount, 'groceries', { date: day, accountId });
    }
  }
  await pay(savings);
  await repeat('Corner Shop', { frequency: 'monthly', baseDate: '2025-12-25', amount: -30 });
  expect(await read('2026-03')).toEqual(['25 Corner Shop -30 open']);
  await home.deleteConnectionOf('savings');
  await pay(checking);
  // The same rows now belong to another account. The bill of 25 March still has to be open, not
  // paid by the purchase of the 12th.
  expect(await read('2026-03')).toEqual(['25 Corner Shop -30 open']);
});

test('a bill whose payer was closed is awaited once more, from wherever, and ends unless it comes', async () => {
  const { db } = home.scope;
  const readPayers = async (month: string) => {
    const range = { startDate: `${month}-01`, endDate: endOfMonth(`${month}-01`) };
    const { recurringTransactionItems: items } = await home.graphql<{
      recurringTransactionItems: { account: { id: string } | null }[];
    }>(
      `query ($startDate: Date!, $endDate: Date!) {
        recurringTransactionItems(startDate: $startDate, endDate: $endDate) { account { id } }
      }`,
      range,
    );
    return items.map(({ account }) => account?.id);
  };
  await payRent(['2026-01', '2026-02', '2026-03']);
  await repeat('Rent', { frequency: 'monthly', baseDate: '2026-01-05', amount: -1000 });
  const checking = home.accountId('checking');
  home.setClock('2026-03-18T12:00:00Z');
  await db.updateTable('account').set({ closedOn: '2026-03-18' }).where('id', '=', checking).execute();
  expect(await readAll('2026-03', '2026-04', '2026-05')).toEqual([
    ['05 Rent -1000 paid'],
    ['05 Rent -1000 open'],
    ['05 Rent -1000 open'],
  ]);
  // A paid item names the account that paid it. One still awaited names none, as the closed
  // account won't pay it.
  expect([await readPayers('2026-03'), await readPayers('2026-04')]).toEqual([[checking], [undefined]]);

  home.setClock('2026-04-10T12:00:00Z');
  // The rent was due on 5 April. Five days later it is still awaited, and on the sixth, below, the
  // bill ends with all its later dates.
  expect(await readAll('2026-04', '2026-05')).toEqual([['05 Rent -1000 open'], ['05 Rent -1000 open']]);
  home.setClock('2026-04-11T12:00:00Z');
  expect(await readAll('2026-03', '2026-04', '2026-05', '2027-01')).toEqual([['05 Rent -1000 paid'], [], [], []]);

  // Whoever says that it goes on is believed, and so is a payment from elsewhere.
  await repeat('Rent', { amount: -1100 });
  // Changing the amount says that the bill goes on: May is back with the new amount, but April,
  // which had been given up, is not.
  expect(await readAll('2026-04', '2026-05')).toEqual([[], ['05 Rent -1100 open']]);
  // Takes that statement away again, so that the payment below has to revive the bill by itself.
  await db.updateTable('recurringStream').set({ agreedOn: null }).execute();
  expect(await readAll('2026-05')).toEqual([[]]);
  await payRent(['2026-05'], 'savings');
  // The rent of May still has the old amount and counts as paid all the same. June is awaited with
  // the agreed -1100.
  expect(await readAll('2026-05', '2026-06')).toEqual([['05 Rent -1000 paid'], ['05 Rent -1100 open']]);
});

/** A household that follows the bills of a card. Gives the look-up of those from last month on. */
async function followCard() {
  const sample = await server.createHousehold({ sample: true, transactions: 400 });
  const today = sample.scope.today();
  // The range is fixed from the day the household is made. Readings after the clock has moved
  // therefore cover the same dates and can be compared.
  const range = { startDate: shiftDay(today, { months: -1 }), endDate: shiftDay(today, { months: 4 }) };
  const readBills = async () => {
    const { recurringTransactionItems: items } = await sample.graphql<{ recurringTransactionItems: Item[] }>(
      ITEMS,
      range,
    );
    return items.filter(({ stream }) => stream.name === 'Everyday Rewards Card');
  };
  return { sample, today, readBills };
}

test('a card that was closed has no more bills', async () => {
  const { sample, today, readBills } = await followCard();
  const bills = await readBills();
  const paid = bills.filter(({ isCompleted }) => isCompleted);
  // Makes sure that there are at least three unpaid bills, so that their absence after closing the
  // card means something.
  expect(bills.length - paid.length).toBeGreaterThan(2);

  const account = sample.scope.db.updateTable('account').where('name', '=', 'Everyday Rewards Card');
  await account.set({ closedOn: today }).execute();
  expect(await readBills()).toEqual(paid);
  // Time alone must not bring the bills back or turn them into overdue ones.
  sample.setClock(`${shiftDay(today, { months: 2 })}T12:00:00Z`);
  expect(await readBills()).toEqual(paid);
});

test("a card's bill isn't unpaid while the card's bank waits for a login", async () => {
  const { sample, today, readBills } = await followCard();
  const readOverdue = async () => (await readBills()).filter(({ isCompleted, isPast }) => isPast && !isCompleted);
  const count = (await readBills()).length;
  const connection = sample.scope.db.updateTable('credential');
  await connection.set({ updateRequired: true }).execute();
  sample.setClock(`${shiftDay(today, { days: 70 })}T12:00:00Z`);
  // After 70 days some due dates have gone by, but none is overdue. The number of bills is
  // unchanged, so they are still shown and not just dropped.
  expect([await readOverdue(), (await readBills()).length]).toEqual([[], count]);

  await connection.set({ updateRequired: false }).execute();
  // Nothing but the flag has changed, so it alone had kept the unpaid bills from being told as
  // such.
  expect((await readOverdue()).length).toBeGreaterThan(0);
});
