/*
 * Drives recurring bills end to end: the tests set schedules and add transactions in a ledger, act
 * mostly through GraphQL, then read back what the server makes of them. Each test starts from a
 * new ledger without streams. Many tests go through one reader of March 2026, which also checks
 * that the calendar, the list, the sums and the remaining due agree, so a test of something else
 * can fail there as well. Searches need their background job run and an hour between them, which
 * the tests control through the server and its clock.
 */
import { sumBy } from 'es-toolkit';
import type { SystemCategory } from '../categories/defaults.ts';
import { HOUR_MS } from '../frame/dates.ts';
import type { UpdateRecurrenceFieldsInput } from '../generated/resolvers.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { updateTransaction } from '../transactions/edits.ts';

interface Summary {
  count: number;
  total: number;
  completed: number;
  remaining: number;
}

type Summaries = Record<'income' | 'expense' | 'creditCard', Summary>;

/**
 * On a completed item the amount is what was paid, while the date stays the due date. amountDiff
 * is paid less expected: -990 for a bill of -1000.1 gives 10.1.
 */
interface Item {
  date: string;
  amount: number | null;
  amountDiff: number | null;
  transactionId: string | null;
  stream: { name: string };
}

interface Month {
  aggregatedRecurringItems: {
    aggregatedSummary: Summaries;
    groups: { groupBy: { status: string }; results: Item[]; summary: Summaries }[];
  };
  recurringTransactionItems: Item[];
  recurringRemainingDue: { amount: number };
}

/**
 * Both item lists use the same fragment, so their fields come in the same order. The comparison of
 * serialized items in readMarch relies on that.
 */
const MONTH = `query ($startDate: Date!, $endDate: Date!, $filters: RecurringTransactionFilter) {
  aggregatedRecurringItems(startDate: $startDate, endDate: $endDate, groupBy: "status", filters: $filters) {
    aggregatedSummary { ...Sums }
    groups { groupBy { status } results { ...Item } summary { ...Sums } }
  }
  recurringTransactionItems(startDate: $startDate, endDate: $endDate, includeLiabilities: true, filters: $filters) {
    ...Item
  }
  recurringRemainingDue(startDate: $startDate, endDate: $endDate, includeLiabilities: true) { amount }
}
fragment Sums on SummaryByRecurringType { income { ...Sum } expense { ...Sum } creditCard { ...Sum } }
fragment Sum on AggregatedSummary { count total completed remaining }
fragment Item on RecurringTransactionCalendarItem { date amount amountDiff transactionId stream { name } }`;

const KINDS = ['income', 'expense', 'creditCard'] as const;
const FIGURES = ['count', 'total', 'completed', 'remaining'] as const;

/**
 * Added decimals such as 10.05 pick up binary rounding errors, so sums are compared in whole
 * cents.
 */
const toCents = (amount: number) => Math.round(amount * 100);

const server = setUpTestServer();

let home: Ledger;

// Streams that a new ledger may bring along are cleared, so that a test sees just those it sets up
// itself.
beforeEach(async () => {
  home = await createLedger(server);
  await home.scope.db.deleteFrom('recurringStream').execute();
});

/**
 * Asking for a name also adds the merchant if there is none yet, which lets a schedule be set
 * before the first transaction.
 */
const merchantId = (name: string) => findOrAddMerchant(home.scope, name, 'name');

/**
 * Gives back the raw answer, errors included, for the tests that expect a refusal. The others go
 * through repeat, which fails on an error.
 */
const change = async (name: string, recurrence: UpdateRecurrenceFieldsInput) =>
  home.mutate('Common_RecurringUpdateMerchant', { input: { merchantId: await merchantId(name), recurrence } });

/** Sets a merchant's schedule as its form does. */
const repeat = async (name: string, recurrence: UpdateRecurrenceFieldsInput) =>
  expect(await change(name, { isRecurring: true, ...recurrence })).toMatchObject({ errors: null });

/**
 * Takes the first stream found, in no set order, so it suits merchants with a single stream. The
 * test with two contracts reads its ids itself.
 */
const streamId = async (name: string) => {
  const { db } = home.scope;
  const stream = await db
    .selectFrom('recurringStream')
    .select('id')
    .where('merchantId', '=', await merchantId(name))
    .executeTakeFirstOrThrow();
  return stream.id;
};

/** March's items by group. Fails when the calendar, the list, the sums and what remains due disagree by a cent. */
async function readMarch(filters?: object) {
  const range = { startDate: '2026-03-01', endDate: '2026-03-31' };
  const month = await home.graphql<Month>(MONTH, { ...range, filters });
  const { groups, aggregatedSummary: all } = month.aggregatedRecurringItems;
  for (const kind of KINDS) {
    // Counts pass through toCents too. That scales both sides by 100 and leaves the comparison
    // valid.
    const sums = FIGURES.map((figure) => sumBy(groups, ({ summary }) => toCents(summary[kind][figure])));
    expect(sums).toEqual(FIGURES.map((figure) => toCents(all[kind][figure])));
    expect(toCents(all[kind].completed) + toCents(all[kind].remaining)).toBe(toCents(all[kind].total));
  }
  // Sorting makes the order irrelevant, while an item that one side has twice still shows as a
  // difference.
  const keysOf = (items: Item[]) => items.map((item) => JSON.stringify(item)).sort();
  expect(keysOf(groups.flatMap(({ results }) => results))).toEqual(keysOf(month.recurringTransactionItems));
  // The query passes no filters to recurringRemainingDue, so its amount can match the sums only
  // when none are set.
  if (!filters) {
    // Income is left out, as this is what is still to be paid. Credit cards count because the
    // query includes liabilities.
    const remaining = toCents(all.expense.remaining) + toCents(all.creditCard.remaining);
    expect(toCents(month.recurringRemainingDue.amount)).toBe(remaining);
  }
  // An item becomes a short text such as "05 Rent -990": the day it is due, the stream and the
  // amount.
  const rows = groups.map(({ groupBy, results }): [string, string[]] => [
    groupBy.status,
    results.map(({ date, amount, stream }) => `${date.slice(8)} ${stream.name} ${String(amount)}`),
  ]);
  // The groups become properties named by status. An expected empty list therefore needs the group
  // to be present and empty, as a missing one would be undefined and fail.
  return {
    ...Object.fromEntries(rows),
    order: rows.map(([status]) => status),
    all,
    items: month.recurringTransactionItems,
  };
}

const isRecurring = async (id: string) => {
  const { getTransaction } = await home.graphql<{ getTransaction: { isRecurring: boolean } }>(
    `{ getTransaction(id: "${id}") { isRecurring } }`,
  );
  return getTransaction.isRecurring;
};

test('a month agrees with itself before and after a bill is paid, and when the payment is deleted', async () => {
  // Rent falls due on March 5. Gym has five Tuesdays from the 3rd to the 31st, 50.25 in all, so
  // the six expenses come to 1050.35.
  await repeat('Rent', { frequency: 'monthly', baseDate: '2026-01-05', amount: -1000.1 });
  await repeat('Gym', { frequency: 'weekly', baseDate: '2026-03-03', amount: -10.05 });
  await repeat('Payroll', { frequency: 'semimonthly_start_mid', baseDate: '2026-01-01', amount: 2000 });
  await repeat('Savings', { frequency: 'monthly', baseDate: '2026-01-20', amount: -500 });
  // This payment gives the Savings stream its usual category, a transfer, which is what keeps the
  // bill of March 20 out of the sums.
  await home.add('Savings', -500, 'transfer', { date: '2026-02-20' });
  // Paid a day late and 0.55 over, it completes March 1. With 2000 still expected on the 15th,
  // income totals 4000.55.
  await home.add('Payroll', 2000.55, 'paychecks', { date: '2026-03-02' });

  const before = await readMarch();
  expect(before).toMatchObject({
    order: ['overdue', 'upcoming', 'completed'],
    overdue: ['03 Gym -10.05', '05 Rent -1000.1', '10 Gym -10.05'],
    upcoming: ['15 Payroll 2000', '17 Gym -10.05', '20 Savings -500', '24 Gym -10.05', '31 Gym -10.05'],
    completed: ['01 Payroll 2000.55'],
    all: {
      income: { count: 2, total: 4000.55, completed: 2000.55, remaining: 2000 },
      // What moves to the savings is in the list, but in no sum.
      expense: { count: 6, total: -1050.35, completed: 0, remaining: -1050.35 },
    },
  });

  // Four days late and 10.10 short, it still completes the 5th. The total then counts what was
  // paid: 990 + 50.25 = 1040.25.
  const id = await home.add('Rent', -990, 'rent', { date: '2026-03-09' });
  const paid = await readMarch();
  expect(paid).toMatchObject({
    completed: ['01 Payroll 2000.55', '05 Rent -990'],
    all: { expense: { total: -1040.25, completed: -990, remaining: -50.25 } },
  });
  expect(paid.items).toContainEqual(expect.objectContaining({ amountDiff: 10.1, transactionId: id }));

  await home.mutate('Common_DeleteTransactionMutation', { input: { id } });
  // The whole result is compared, items and sums alike, so nothing of the payment may linger after
  // it is deleted.
  expect(await readMarch()).toEqual(before);
});

// Each case pays a bill of -50 due on March 10, and names the day of the payment that should
// complete it, or null for none. In the second case the 8th and the 12th are both two days off, so
// the amount decides: -49 is far closer to -50 than -70 is.
test.each<[what: string, frequency: string, payments: Record<string, number>, expected: string | null]>([
  ['the nearest in time', 'monthly', { '03-08': -50, '03-11': -50 }, '03-11'],
  ['of two as near, the likelier amount', 'monthly', { '03-08': -70, '03-12': -49 }, '03-12'],
  ['five days early', 'monthly', { '03-05': -50 }, '03-05'],
  ['six days late, where nothing else came', 'monthly', { '03-16': -50 }, '03-16'],
  ['not six days late with quite another amount', 'monthly', { '03-16': -150 }, null],
  ['three days late in a week', 'weekly', { '03-13': -50 }, '03-13'],
  ['not four days late in a week', 'weekly', { '03-14': -50 }, null],
  ['not with a refund', 'monthly', { '03-10': 50 }, null],
])('a payment completes its day: %s', async (_, frequency, payments, expected) => {
  await home.add('Bakery', -1, 'groceries', { date: '2026-01-02' });
  const ids: Record<string, string> = {};
  for (const [day, amount] of Object.entries(payments)) {
    ids[day] = await home.add('Club', amount, 'fitness', { date: `2026-${day}` });
  }
  // The schedule comes after the payments, so it has to find them among transactions that are
  // already there.
  await repeat('Club', { frequency, baseDate: '2026-03-10', amount: -50 });
  const { items } = await readMarch();
  // The schedule starts on the 10th, so that day comes first even for the weekly bill, which is
  // due again on the 17th, 24th and 31st. Where no payment is expected, transactionId has to be
  // null.
  expect(items[0]).toMatchObject({ date: '2026-03-10', transactionId: ids[expected ?? ''] ?? null });
});

test('a transaction follows its merchant, its split and what a member says of it', async () => {
  await repeat('Club', { frequency: 'monthly', baseDate: '2026-03-10', amount: -50 });
  const id = await home.add('Club', -50, 'fitness', { date: '2026-03-10' });
  // Same amount, one day later: it stands by to take the due date whenever the first payment drops
  // out.
  const twin = await home.add('Club', -50, 'fitness', { date: '2026-03-11' });
  const update = (changes: object) =>
    home.mutate('Mobile_UpdateTransactionDetailScreen', { input: { id, ...changes } });
  const flags = async () => [await isRecurring(id), await isRecurring(twin)];
  expect(await flags()).toEqual([true, false]);

  // A new name moves the transaction to another merchant, so the bill falls to the twin. Renaming
  // it back reverses that, as the payment on the due day is nearer.
  await update({ name: 'Bookshop' });
  expect(await flags()).toEqual([false, true]);
  await update({ name: 'Club' });
  expect(await flags()).toEqual([true, false]);

  // The parts add up to the original -50. The month still shows one payment of -50, while the list
  // of recurring transactions holds both parts.
  const splitData = [{ amount: -20 }, { amount: -30 }];
  await home.mutate(
    'mutation ($input: UpdateTransactionSplitMutationInput!) { updateTransactionSplit(input: $input) { errors { message } } }',
    { input: { transactionId: id, splitData } },
  );
  expect(await readMarch()).toMatchObject({ completed: ['10 Club -50'] });
  expect(await home.list({ isRecurring: true })).toHaveLength(2);

  // The member's no hands the due date to the twin. The flags are read only after a change of date
  // as well, which must not bring the denied payment back.
  await update({ isRecurring: false });
  await update({ date: '2026-03-08' });
  expect(await flags()).toEqual([false, true]);
});

test('what a member says of payments decides which of them is the bill', async () => {
  await repeat('Club', { frequency: 'monthly', baseDate: '2026-03-10', amount: -50 });
  await home.add('Club', -50, 'fitness', { date: '2026-03-10' });
  // Two days late and far from the expected amount, it loses to the exact payment of the 10th
  // until a member speaks for it.
  const odd = await home.add('Club', -20, 'fitness', { date: '2026-03-12' });
  const say = (id: string, isRecurring: boolean) =>
    home.mutate('Common_BulkUpdateTransactionsMutation', {
      selectedTransactionIds: [id],
      allSelected: false,
      expectedAffectedTransactionCount: 1,
      updates: { isRecurring },
    });
  expect(await readMarch()).toMatchObject({ completed: ['10 Club -50'] });
  // An explicit yes outweighs both the nearer day and the exact amount, so the item now shows -20.
  // The no that follows gives the day back to the first payment.
  await say(odd, true);
  expect(await readMarch()).toMatchObject({ completed: ['10 Club -20'] });
  await say(odd, false);
  expect(await readMarch()).toMatchObject({ completed: ['10 Club -50'] });
});

test('a bill goes once a member says of all its payments that they are not recurring', async () => {
  const days = ['2026-01-10', '2026-02-10', '2026-03-10'];
  const ids: string[] = [];
  for (const date of days) ids.push(await home.add('Club', -50, 'fitness', { date }));
  await repeat('Club', { frequency: 'monthly', baseDate: '2026-01-10', amount: -50 });
  const deny = (some: string[]) =>
    home.mutate('Common_BulkUpdateTransactionsMutation', {
      selectedTransactionIds: some,
      allSelected: false,
      expectedAffectedTransactionCount: some.length,
      updates: { isRecurring: false },
    });
  // Only March is denied. January and February still speak for the bill, so March 10 is open again
  // and overdue.
  await deny(ids.slice(2));
  expect(await readMarch()).toMatchObject({ overdue: ['10 Club -50'] });
  // This repeats the denial for March and adds the other two. With no payment left to support it,
  // the bill vanishes along with its overdue day.
  await deny(ids);
  expect((await readMarch()).items).toEqual([]);
});

test('a canceled one keeps what was paid, and one that ended is gone for good', async () => {
  const id = await home.add('Club', -50, 'fitness', { date: '2026-03-03' });
  await repeat('Club', { frequency: 'weekly', baseDate: '2026-03-03', amount: -50 });
  // The pause reaches back to the last payment, on March 3, which itself stays outside of it. So
  // the 10th doesn't turn overdue, and the later Tuesdays aren't upcoming.
  await repeat('Club', { isActive: false });
  expect(await readMarch()).toMatchObject({ completed: ['03 Club -50'], upcoming: [], overdue: [] });

  await repeat('Club', { isActive: true });
  // The value given here overrides the isRecurring: true that repeat sends by default. Unlike a
  // cancellation, this takes the paid item away too, and the transaction loses its flag.
  await repeat('Club', { isRecurring: false });
  expect((await readMarch()).items).toEqual([]);
  expect(await isRecurring(id)).toBe(false);
});

test('every filter narrows the month, the list and the card alike', async () => {
  await repeat('Rent', { frequency: 'monthly', baseDate: '2026-01-25', amount: -1000 });
  await repeat('Payroll', { frequency: 'biweekly', baseDate: '2026-03-03', amount: 2000 });
  // This January payment gives the Rent stream its usual account and category. The first two
  // filters find the March bill through them, although nothing has been paid for March.
  await home.add('Rent', -1000, 'rent', { date: '2026-01-25', accountId: home.accountId('savings') });
  // It completes the first of the biweekly days, March 3, which leaves the 17th and the 31st
  // upcoming.
  await home.add('Payroll', 2000, 'paychecks', { date: '2026-03-03' });
  const rent = ['25 Rent -1000'];
  const filters: [object, string[]][] = [
    [{ accounts: [home.accountId('savings')] }, rent],
    [{ categories: [home.categoryId('rent')] }, rent],
    [{ frequencies: ['monthly'] }, rent],
    [{ recurringTypes: ['expense'] }, rent],
    [{ merchantIds: [await merchantId('Rent')] }, rent],
    [{ ids: [await streamId('Rent')] }, rent],
    [{ isCompleted: false }, ['17 Payroll 2000', '25 Rent -1000', '31 Payroll 2000']],
    [{ recurringTypes: ['income'], isCompleted: true }, []],
  ];
  // The filter is part of the compared value just so that a failure shows which one it was.
  for (const [filter, upcoming] of filters)
    expect([filter, await readMarch(filter)]).toMatchObject([filter, { upcoming }]);
});

test('a refusal says what is wrong and changes nothing', async () => {
  await repeat('Rent', { frequency: 'monthly', baseDate: '2026-01-05', amount: -1000 });
  const stranger = await server.createHousehold();
  const id = await streamId('Rent');
  // Whole rows are kept and compared again at the end, so a refused request that changed even one
  // column would show.
  const before = await home.scope.db.selectFrom('recurringStream').selectAll().execute();
  const review = (input: object) => home.mutate('Common_ReviewStream', { input: { streamId: id, ...input } });
  // The shape of an answer that blames a single input field.
  const field = (name: string) => ({ errors: { fieldErrors: [{ field: name }] } });

  expect(await review({ frequency: 'fortnightly' })).toMatchObject(field('frequency'));
  expect(await review({ dayOfTheMonth: '32' })).toMatchObject(field('dayOfTheMonth'));
  expect(await review({ dayOfTheMonth: 'soon' })).toMatchObject(field('dayOfTheMonth'));
  expect(await review({ amount: 0 })).toMatchObject(field('amount'));
  expect(await review({ baseDate: '0026-01-05' })).toMatchObject(field('baseDate'));
  expect(await review({ reviewStatus: 'rejected' })).toMatchObject(field('reviewStatus'));
  const monthly = { isRecurring: true, frequency: 'monthly' };
  expect(await change('Rent', { ...monthly, amount: 0 })).toMatchObject(field('amount'));
  // Bookshop has no stream yet, so there is no earlier amount to fall back on. The next request
  // lacks the frequency instead.
  expect(await change('Bookshop', monthly)).toMatchObject(field('amount'));
  expect(await change('Bookshop', { isRecurring: true, amount: -5 })).toMatchObject(field('frequency'));
  // To another household the stream doesn't exist: it gets a general message and no stream, and
  // marking it as not recurring fails as well.
  const foreign = await stranger.graphql('Common_ReviewStream', { input: { streamId: id, reviewStatus: 'pending' } });
  expect(foreign).toMatchObject({
    reviewRecurringStream: { stream: null, errors: { message: expect.any(String) as string } },
  });
  expect(await stranger.graphql('Common_MarkAsNotRecurring', { streamId: id })).toMatchObject({
    markStreamAsNotRecurring: { success: false },
  });
  // The range runs just past two years, the most that may be asked for. This refusal comes as an
  // error of the whole request, so it is read with send.
  const tooLong = await home.send(MONTH, { startDate: '2026-01-01', endDate: '2028-01-02' });
  expect(tooLong.errors?.[0]?.message).toContain('two years');
  // Text in place of a number already breaks the GraphQL type.
  expect((await home.send('Common_ReviewStream', { input: { streamId: id, amount: 'a lot' } })).errors).toBeDefined();

  expect(await home.scope.db.selectFrom('recurringStream').selectAll().execute()).toEqual(before);
});

interface Search {
  recurringMerchantSearch: { finishedAt: string | null; createdCount: number | null } | null;
}

/**
 * Pending streams are those that a search proposed, or that were set back, and that no member has
 * approved.
 */
const listNames = async (includePending: boolean) => {
  const { recurringTransactionStreams: rows } = await home.graphql<{
    recurringTransactionStreams: { stream: { name: string } }[];
  }>(`{ recurringTransactionStreams(includePending: ${String(includePending)}) { stream { name } } }`);
  return rows.map(({ stream }) => stream.name);
};

const readDue = async () => {
  const span = { startDate: '2026-03-18', endDate: '2026-04-18' };
  const answer = await home.graphql<{ recurringRemainingDue: object }>(
    'Mobile_GetDashboardUpcomingRecurringTransactionItems',
    span,
  );
  return answer.recurringRemainingDue;
};

/**
 * The trigger only queues the search, and runJobs carries it out. The result is how many streams
 * were newly created. A second call needs the clock moved on by an hour first.
 */
async function search() {
  await home.graphql('Common_TriggerRecurringMerchantSearch');
  await server.runJobs();
  const { recurringMerchantSearch: ended } = await home.graphql<Search>('RecurringMerchantSearch');
  expect(ended?.finishedAt).not.toBeNull();
  return ended?.createdCount;
}

test('a search finds what is regular, once an hour, and never again what was said not to be', async () => {
  // Three merchants are paid monthly, but the one whose payments are transfers isn't proposed, and
  // neither is Bookshop with its single purchase. That leaves two.
  for (const month of ['2025-12', '2026-01', '2026-02', '2026-03']) {
    await home.add('Club', -50, 'fitness', { date: `${month}-10` });
    await home.add('Stream', -9.99, 'subscriptions', { date: `${month}-04` });
    await home.add('To savings', -300, 'transfer', { date: `${month}-02` });
  }
  await home.add('Bookshop', -20);
  expect(await search()).toBe(2);
  expect([await listNames(false), await listNames(true)]).toEqual([[], ['Club', 'Stream']]);
  // No sum counts them, so the sums say how many they leave out.
  expect(await readDue()).toEqual({ amount: 0, unreviewedCount: 2 });
  const early = await home.send('Common_TriggerRecurringMerchantSearch');
  expect(early.errors?.[0]?.message).toContain('less than an hour ago');

  const club = await streamId('Club');
  // Marking keeps the stream instead of deleting it, which is how the next search knows to pass
  // over Club. Stream isn't created a second time either, hence the 0.
  await home.graphql('Common_MarkAsNotRecurring', { streamId: club });
  home.advanceClock(HOUR_MS);
  expect([await search(), await listNames(true)]).toEqual([0, ['Stream']]);
  expect(await readDue()).toEqual({ amount: 0, unreviewedCount: 1 });

  // The same id can still be reviewed, so the member's no can be taken back.
  await home.graphql('Common_ReviewStream', { input: { streamId: club, reviewStatus: 'pending' } });
  expect(await listNames(true)).toEqual(['Club', 'Stream']);
});

test('two contracts with one company are found as two bills, and each keeps its payments', async () => {
  // In December and February the -1925 comes on the 1st and the -1450 on the 3rd, but in January
  // on the 2nd and the 1st. Their order changes, so the amounts have to tell the two bills apart.
  for (const [month, days] of Object.entries({ '2025-12': [1, 3], '2026-01': [2, 1], '2026-02': [1, 3] })) {
    for (const [index, amount] of [-1925, -1450].entries()) {
      await home.add('Landlord', amount, 'rent', { date: `${month}-0${days[index]}` });
    }
  }
  // The search runs before March, with three months of payments to go by.
  home.setClock('2026-02-20T12:00:00Z');
  expect(await search()).toBe(2);
  const streams = await home.scope.db.selectFrom('recurringStream').select(['id', 'cents']).orderBy('cents').execute();
  // In ascending order the larger expense comes first, so the first round approves the bill of
  // 1925.
  expect(streams.map(({ cents }) => cents)).toEqual([-1925_00, -1450_00]);
  for (const [index, { id }] of streams.entries()) {
    await home.mutate('Common_ReviewStream', { input: { streamId: id, reviewStatus: 'approved' } });
    home.setClock('2026-03-18T12:00:00Z');
    // March is paid the other way round, once and after the first approval: 1450 on the 1st and
    // 1925 on the 3rd. Going by the day alone would swap the payments.
    if (index === 0) {
      await home.add('Landlord', -1450, 'rent', { date: '2026-03-01' });
      await home.add('Landlord', -1925, 'rent', { date: '2026-03-03' });
    }
    // The first round expects just the approved bill, the second both. The bill not yet approved
    // must not show up as overdue in between.
    const completed = ['01 Landlord -1925', '03 Landlord -1450'].slice(0, index + 1);
    expect(await readMarch()).toMatchObject({ overdue: [], completed });
  }
});

test('what was found is no longer proposed once it turns out to be a transfer', async () => {
  const ids: string[] = [];
  for (const month of ['2026-01', '2026-02', '2026-03']) {
    ids.push(await home.add('Card Payment', -900, 'uncategorized', { date: `${month}-10` }));
  }
  expect([await search(), await listNames(true)]).toEqual([1, ['Card Payment']]);
  // All three payments change together, since the stream is judged by the category of what was
  // paid for it.
  const refile = (category: SystemCategory) =>
    Promise.all(ids.map((id) => updateTransaction(home.scope, { id, category: home.categoryId(category) })));
  await refile('credit_card_payment');
  expect(await listNames(true)).toEqual([]);
  // No search runs in between, so the proposal was only hidden while its payments were transfers,
  // and returns with the new category.
  await refile('loan_repayment');
  expect(await listNames(true)).toEqual(['Card Payment']);
});

test('an approval takes the values of the card, and its undoing the earlier ones', async () => {
  const id = await home.add('Club', -55, 'fitness', { date: '2026-03-12' });
  await repeat('Club', { frequency: 'monthly', baseDate: '2026-03-10', amount: -50 });
  const earlier = { frequency: 'monthly', baseDate: '2026-03-10', amount: -50 };
  // Gives the number of items in March and whether the payment counts as recurring, the two things
  // that a review should switch on and off together.
  const review = async (input: object) => {
    await home.mutate('Common_ReviewStream', { input: { streamId: await streamId('Club'), ...input } });
    return [(await readMarch()).items.length, await isRecurring(id)];
  };
  expect(await review({ reviewStatus: 'pending' })).toEqual([0, false]);
  // Weekly from March 12 makes the 12th, 19th and 26th, hence three items. The payment of -55 on
  // the 12th now fits exactly.
  expect(await review({ reviewStatus: 'approved', frequency: 'weekly', baseDate: '2026-03-12', amount: -55 })).toEqual([
    3,
    true,
  ]);
  // Going back to pending sends the earlier values along, and the list below confirms that the
  // stream holds them again.
  expect(await review({ reviewStatus: 'pending', ...earlier })).toEqual([0, false]);
  const { recurringTransactionStreams: rows } = await home.graphql<{ recurringTransactionStreams: unknown[] }>(
    'Common_GetRecurringStreams',
  );
  expect(rows).toMatchObject([{ stream: { ...earlier, reviewStatus: 'pending' } }]);
});

test('what a stream refers to can go: its merchant, its account and its history', async () => {
  const accountId = home.accountId('savings');
  await home.add('Club', -50, 'fitness', { date: '2026-03-10', accountId });
  await repeat('Club', { frequency: 'monthly', baseDate: '2026-03-10', amount: -50 });
  // The successor has to exist before the deletion can move the stream and its payment over.
  const successor = await merchantId('New Club');
  await home.graphql(
    'mutation ($id: ID!, $to: ID) { deleteMerchant(id: $id, moveRelationsToMerchantId: $to) { success } }',
    {
      id: await merchantId('Club'),
      to: successor,
    },
  );
  expect(await readMarch()).toMatchObject({ completed: ['10 New Club -50'] });

  // With its account the payment goes out of sight, but the 10th doesn't become overdue. Restoring
  // the account brings the completed item back.
  await home.graphql(`mutation { deleteAccount(id: "${accountId}") { deleted } }`);
  expect(await readMarch()).toMatchObject({ completed: [], overdue: [] });
  await home.graphql(`mutation { undeleteAccount(input: { id: "${accountId}" }) { undeleted } }`);
  expect(await readMarch()).toMatchObject({ completed: ['10 New Club -50'] });

  await home.add('Gym', -20, 'fitness', { date: '2026-03-11', accountId });
  // Without an accountId this lands in another account than the savings, so Gym keeps some history
  // after the savings are gone.
  await home.add('Gym', -20, 'fitness', { date: '2026-02-11' });
  await repeat('Gym', { frequency: 'monthly', baseDate: '2026-02-11', amount: -20 });
  const { account } = await home.graphql<{ account: { credential: { id: string } } }>(
    `{ account(id: "${accountId}") { credential { id } } }`,
  );
  // Removing the connection takes its account along, and with it the March payments of both bills.
  await home.graphql(`mutation { deleteCredential(input: { credentialId: "${account.credential.id}" }) { deleted } }`);
  // It was paid, from an account that is gone.
  expect(await readMarch()).toMatchObject({ completed: [], overdue: [] });
});
