import { HOUR_MS, shiftDay } from '../frame/dates.ts';
import { importHistory } from '../testing/importFile.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const TODAY = '2026-03-18';

interface Payment {
  date: string;
  amount: number;
}

/** Payments that come every so many days, up to that long ago, oldest first. */
const every = (days: number, endedDaysAgo: number, ...amounts: number[]): Payment[] =>
  amounts.map((amount, index) => {
    const daysAgo = endedDaysAgo + days * (amounts.length - 1 - index);
    return { date: shiftDay(TODAY, { days: -daysAgo }), amount };
  });

const monthly = (day: number, ...amounts: number[]): Payment[] =>
  amounts.map((amount, index) => ({
    date: shiftDay(`2025-09-${String(day).padStart(2, '0')}`, { months: index }),
    amount,
  }));

/** Brings payments as a file does, all of one merchant unless they name theirs. */
async function bringFile(home: Ledger, payments: (Payment & { name?: string })[], accountName = 'Old Bank') {
  const rows = payments
    .toSorted((one, other) => one.date.localeCompare(other.date))
    .map(({ date, name = 'Acme', amount }) => `${date},${name},${amount}`);
  const account = { name: accountName, type: 'depository', subtype: 'checking' };
  await importHistory(server, home, `Date,Description,Amount\n${rows.join('\n')}`, {
    accountNameMapping: JSON.stringify({ '': account }),
  });
}

const listFound = async ({ scope }: Ledger, reviewStatus: 'pending' | 'approved' = 'pending') => {
  const streams = await scope.db
    .selectFrom('recurringStream')
    .selectAll()
    .where('merchantId', 'is not', null)
    .where('reviewStatus', '=', reviewStatus)
    .execute();
  return streams.map(
    ({ frequency, cents, isApproximate }) => `${frequency} ${isApproximate ? '~' : ''}${cents! / 100}`,
  );
};

async function createHome() {
  const home = await createLedger(server);
  await home.scope.db.deleteFrom('recurringStream').execute();
  return home;
}

const WAGES = Array<number>(9).fill(1800);
const HOURLY = [1500, 1900, 1650, 1800, 1400, 1750, 1600, 1850, 1700];

test.each<[what: string, payments: Payment[], expected: string[]]>([
  ['a wage every two weeks, until 25 days ago', every(14, 25, ...WAGES), ['biweekly 1800']],
  ['a weekly wage, until 12 days ago', every(7, 12, ...WAGES), ['weekly 1800']],
  ['wages by the hour, with a bonus', [...every(14, 25, ...HOURLY), ...every(1, 60, 9000)], ['biweekly ~1660']],
  ['a weekly wage and a bonus in one sum', every(7, 12, ...WAGES, 9000, 1800), ['weekly 1800']],
  [
    "a couple's wages from one company",
    [...every(14, 25, ...WAGES), ...every(14, 25, ...HOURLY.map((amount) => amount + 1000))],
    ['biweekly 1800', 'biweekly ~2683.33'],
  ],
  [
    'power, and a single fee',
    [...monthly(10, -62, -66, -64, -88, -139, -120), ...every(1, 60, -15)],
    ['monthly ~-95.4'],
  ],
  ['a rent until two months ago', monthly(1, -900, -900, -900, -900, -900), ['monthly -900']],
  ['a rent until four months ago', monthly(1, -900, -900, -900), []],
  ["Friday's pizza", every(7, 4, -18, -25, -22, -31, -18, -24, -22, -19, -27), []],
])('a file tells of %s', async (_, payments, expected) => {
  const home = await createHome();
  await bringFile(home, payments);
  expect((await listFound(home)).sort()).toEqual(expected);
});

test.each<[what: string, others: Payment[], expected: string[]]>([
  ['a second phone', monthly(20, -35, -35, -35, -35, -35, -35), ['monthly -35']],
  ['groceries', every(7, 12, -80, -95, -71, -88, -90, -84, -79, -93, -86), []],
  ['what varies', monthly(20, -35, -60, -41, -52, -38, -44), []],
])('beside a bill that is known, the search looks for others: %s', async (_, others, expected) => {
  const home = await createHome();
  await bringFile(home, monthly(8, -45, -45, -45, -45, -45, -45));
  const bill = home.scope.db.updateTable('recurringStream');
  await bill.set({ reviewStatus: 'approved', baseDate: '2026-01-08' }).execute();
  await bringFile(home, others);
  expect([await listFound(home, 'approved'), await listFound(home)]).toEqual([['monthly -45'], expected]);

  // Said not to be recurring, nothing of the merchant is proposed again.
  await home.scope.db.updateTable('recurringStream').set({ reviewStatus: 'dismissed' }).execute();
  await bringFile(home, monthly(27, -12, -12, -12, -12, -12));
  expect(await listFound(home)).toEqual([]);
});

test('finds the same bills whether an account is there once or twice', async () => {
  const home = await createHome();
  const bills = { Landlord: Array<number>(6).fill(-900), Phone: Array<number>(6).fill(-45) };
  const all = Object.entries({ ...bills, Power: [-62, -66, -64, -88, -139, -120] }).flatMap(([name, amounts], index) =>
    monthly(5 + index, ...amounts).map((payment) => ({ ...payment, name })),
  );
  await bringFile(home, all);
  const once = await listFound(home);
  expect(once).toHaveLength(3);
  await bringFile(home, all, "Partner's Bank");
  expect(await listFound(home)).toEqual(once);
  await home.scope.db.updateTable('recurringStream').set({ reviewStatus: 'approved' }).execute();
  await bringFile(home, monthly(27, -12), "Partner's Bank");
  expect(await listFound(home)).toEqual([]);
});

/** Gives how many streams a search has created, and all that wait for a review after it. */
async function search(home: Ledger) {
  await home.graphql('Common_TriggerRecurringMerchantSearch');
  await server.runJobs();
  home.advanceClock(HOUR_MS);
  const { createdCount } = await home.scope.db.selectFrom('recurringSearch').selectAll().executeTakeFirstOrThrow();
  return [createdCount, await listFound(home)];
}

test('finds what went on up to a file’s last row, though that was brought weeks later', async () => {
  const home = await createHome();
  await home.scope.db.updateTable('account').set({ credentialId: null }).execute();
  const rows = every(7, 20, ...WAGES).map(({ date, amount }) => `${date},Acme,${amount}`);
  const bring = async (today: string, months: string[]) => {
    home.setClock(`${today}T12:00:00Z`);
    const own = rows.filter((row) => months.includes(row.slice(0, 7)));
    const text = ['Date,Description,Amount', ...own].join('\n');
    await importHistory(server, home, text, { accountId: home.accountId('checking') });
  };
  await bring('2026-02-01', ['2026-01']);
  await bring(TODAY, ['2026-02']);
  expect((await search(home))[1]).toEqual(['weekly 1800']);
});

test('what waits for its review follows the latest search', async () => {
  const home = await createHome();
  const readIds = () => home.scope.db.selectFrom('recurringStream').select('id').execute();
  for (const [month, amount] of Object.entries({ '2025-12': -50, '2026-01': -50, '2026-02': -60 })) {
    await home.add('Club', amount, 'fitness', { date: `${month}-10` });
  }
  expect(await search(home)).toEqual([1, ['monthly -50']]);
  const ids = await readIds();
  await home.add('Club', -60, 'fitness', { date: '2026-03-10' });
  expect([await search(home), await readIds()]).toEqual([[0, ['monthly -60']], ids]);

  for (const { id } of await home.list()) {
    await home.mutate('Mobile_UpdateTransactionDetailScreen', { input: { id, isRecurring: false } });
  }
  expect(await search(home)).toEqual([0, []]);
});

test.each([2, 0])('what waits for its review goes with its payments, of which %d are left', async (count) => {
  const home = await createHome();
  for (const { date, amount } of monthly(10, -50, -50, -50, -50, -50, -50)) {
    await home.add('Club', amount, 'fitness', { date });
  }
  expect(await search(home)).toEqual([1, ['monthly -50']]);
  for (const { id } of (await home.list()).slice(count)) {
    await home.mutate('Common_DeleteTransactionMutation', { input: { id } });
  }
  expect(await search(home)).toEqual([0, []]);
});
