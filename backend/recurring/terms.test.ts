/*
 * Checks how the amount, day and frequency expected of a recurring stream follow new payments and
 * a member's edits, while past months keep what they said. The tests drive the server through
 * GraphQL and a clock they set themselves: payments are laid down day by day, a search finds the
 * stream, approval makes it count, and months are read back as short strings. The helpers share
 * the one ledger in `home`, made anew before each test. What is open or missed depends on the
 * clock, so the order of payments, clock changes and reads matters.
 */
import { endOfMonth } from '../frame/months.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { learnAll } from './catchUp.ts';

const server = setUpTestServer();
let home: Ledger;

beforeEach(async () => {
  home = await createLedger(server);
  // findAndApprove takes the first pending stream it gets, so none may be there before a test has
  // paid for one.
  await home.scope.db.deleteFrom('recurringStream').execute();
});

interface Month {
  items: { date: string; amount: number; isCompleted: boolean; isMissed: boolean }[];
  all: { aggregatedSummary: Record<'income' | 'expense', { remaining: number }> };
  due: { amount: number };
}

const MONTH = `query ($startDate: Date!, $endDate: Date!) {
  items: recurringTransactionItems(startDate: $startDate, endDate: $endDate) { date amount isCompleted isMissed }
  all: aggregatedRecurringItems(startDate: $startDate, endDate: $endDate) {
    aggregatedSummary { income { remaining } expense { remaining } }
  }
  due: recurringRemainingDue(startDate: $startDate, endDate: $endDate) { amount }
}`;

/** What a month says: "05 -50 missed", and what is still to come and to be paid. */
async function read(month: string) {
  const range = { startDate: `${month}-01`, endDate: endOfMonth(`${month}-01`) };
  const { items, all, due } = await home.graphql<Month>(MONTH, range);
  const { income, expense } = all.aggregatedSummary;
  // Two queries work out what is still to be paid, and every month read here checks that they
  // agree.
  expect(due.amount).toBe(expense.remaining);
  return {
    items: items.map(({ date, amount, isCompleted, isMissed }) =>
      [date.slice(8), amount, isCompleted ? 'paid' : isMissed ? 'missed' : 'open'].join(' '),
    ),
    remaining: income.remaining + expense.remaining,
  };
}

const readItems = async (month: string) => (await read(month)).items;

/** Lets days pass until payments come. */
async function pay(merchant: string, amount: number, ...days: string[]) {
  // The clock is left at noon of the last day, even if it stood later before, so a test that reads
  // from a later day must set it again.
  for (const day of days) {
    home.setClock(`2026-${day}T12:00:00Z`);
    await home.add(merchant, amount, amount > 0 ? 'paychecks' : 'subscriptions', { date: `2026-${day}` });
  }
}

/** Searches for what is regular, and approves it as it was found but for these changes. */
async function findAndApprove(changes: object = {}) {
  await home.graphql('Common_TriggerRecurringMerchantSearch');
  await server.runJobs();
  const { db } = home.scope;
  const [stream] = await db.selectFrom('recurringStream').selectAll().where('reviewStatus', '=', 'pending').execute();
  const { id: streamId, frequency, baseDate, cents } = stream!;
  const found = { frequency, baseDate, amount: (cents ?? 0) / 100, dayOfTheMonth: null };
  const input = { streamId, reviewStatus: 'approved', ...found, ...changes };
  expect(await home.mutate('Common_ReviewStream', { input })).toMatchObject({ errors: null });
  // What was found is spread last, so a typed amount of -12 goes back to the -9.99 that was found,
  // along with the status.
  return () => home.mutate('Common_ReviewStream', { input: { ...input, ...found, reviewStatus: 'pending' } });
}

const change = async (merchant: string, recurrence: object) => {
  // A merchant that doesn't exist yet is added, so a stream can be set up by hand before its first
  // payment, as Rent is below.
  const merchantId = await findOrAddMerchant(home.scope, merchant, 'name');
  const input = { merchantId, recurrence };
  expect(await home.mutate('Common_RecurringUpdateMerchant', { input })).toMatchObject({ errors: null });
};

test('a raise changes what is expected, but no month before it', async () => {
  await pay('Payroll', 2640.8, '01-15', '02-15', '03-15');
  await findAndApprove();
  home.setClock('2026-04-28T12:00:00Z');
  const april = await read('2026-04');
  // Thirteen days late counts as missed, yet the amount is still part of what remains.
  expect(april).toEqual({ items: ['15 2640.8 missed'], remaining: 2640.8 });

  await pay('Payroll', 2910.35, '05-15');
  // A single payment of another amount isn't enough, so June keeps 2640.8; the second in a row
  // makes July expect 2910.35.
  expect(await read('2026-06')).toEqual({ items: ['15 2640.8 open'], remaining: 2640.8 });
  await pay('Payroll', 2910.35, '06-15');
  expect(await read('2026-07')).toEqual({ items: ['15 2910.35 open'], remaining: 2910.35 });
  expect([await read('2026-04'), await readItems('2026-05')]).toEqual([april, ['15 2910.35 paid']]);
});

test('a bill that comes on another day reads as paid, and is then expected there', async () => {
  await pay('Tunes', -9.99, '01-07', '02-07', '03-07');
  await findAndApprove();
  await pay('Tunes', -9.99, '04-01');
  home.setClock('2026-04-20T12:00:00Z');
  expect(await read('2026-04')).toEqual({ items: ['07 -9.99 paid'], remaining: 0 });
  await pay('Tunes', -9.99, '05-01');
  // The second payment on the 1st moves the day, but only from June on: May was due on the 7th and
  // goes on saying so.
  expect([await readItems('2026-05'), await readItems('2026-06')]).toEqual([['07 -9.99 paid'], ['01 -9.99 open']]);
});

test('what a member typed stays, and approving what was found is no typing', async () => {
  await pay('Tunes', -9.99, '01-07', '02-07', '03-07');
  // -12 differs from the -9.99 that was found, so it counts as typed, and two payments of -10.99
  // don't move it.
  const undo = await findAndApprove({ amount: -12 });
  await pay('Tunes', -10.99, '04-07', '05-07');
  expect(await readItems('2026-06')).toEqual(['07 -12 open']);
  await undo();
  expect(await readItems('2026-04')).toEqual([]);

  home.advanceClock(3_600_000);
  await findAndApprove();
  expect(await readItems('2026-06')).toEqual(['07 -10.99 open']);
  // A form that is saved with the amount of now says nothing new, either.
  await change('Tunes', { isRecurring: true, amount: -10.99, frequency: 'monthly' });
  await pay('Tunes', -11.99, '06-07', '07-07');
  expect(await readItems('2026-08')).toEqual(['07 -11.99 open']);
});

test('a member changes what is to come, and corrects what they have just entered', async () => {
  // No assertion looks at Payroll; paying it leaves the clock at 10 March, from which the months
  // of Rent are read.
  await pay('Payroll', 3000, '01-10', '02-10', '03-10');
  await change('Rent', { isRecurring: true, frequency: 'monthly', baseDate: '2026-01-05', amount: -1 });
  await change('Rent', { amount: -1000 });
  // The -1 shows in neither month, since it was corrected at once. On 10 March the bill of the 5th
  // is late but still open.
  expect([await readItems('2026-02'), await readItems('2026-03')]).toEqual([['05 -1000 missed'], ['05 -1000 open']]);

  home.setClock('2026-05-20T12:00:00Z');
  await pay('Rent', -1000, '05-05');
  // pay has set the clock back to 5 May.
  home.setClock('2026-05-20T12:00:00Z');
  await change('Rent', { amount: -1100, frequency: 'quarterly' });
  expect([await readItems('2026-03'), await readItems('2026-05'), await readItems('2026-06')]).toEqual([
    ['05 -1000 missed'],
    ['05 -1000 paid'],
    [],
  ]);
  // Quarterly from 5 January falls on 5 April and 5 July, hence the empty June.
  expect(await readItems('2026-07')).toEqual(['05 -1100 open']);

  // The start that they name is said of the past.
  await change('Rent', { baseDate: '2026-05-05' });
  expect([await readItems('2026-03'), await readItems('2026-05')]).toEqual([['05 -1000 missed'], ['05 -1000 paid']]);
  await change('Rent', { baseDate: '2026-04-01' });
  // A start on 5 May left March alone; one on 1 April empties March and has April due by the new
  // terms.
  expect([await readItems('2026-03'), await readItems('2026-04')]).toEqual([[], ['01 -1100 missed']]);
});

test('a household of before learns from what has come since', async () => {
  await pay('Tunes', -9.99, '01-07', '02-07', '03-07');
  await findAndApprove();
  await pay('Tunes', -10.99, '04-07', '05-07');
  const { db } = home.scope;
  // Puts back the amount first found, with no earlier terms, as if the payments of -10.99 had
  // taught the stream nothing. learnAll must then work it out from the stored payments.
  await db.updateTable('recurringStream').set({ cents: -999, earlierTerms: '[]' }).execute();
  await home.scope.schedule(learnAll, {});
  await server.runJobs();
  expect(await readItems('2026-06')).toEqual(['07 -10.99 open']);
});
