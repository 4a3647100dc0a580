/*
 * Merges, renames, edits and deletes merchants, payments and accounts, and checks that the
 * recurring items keep their state. A test builds its history with bring and repeat, acts through
 * the API, and compares the short rows that read gives, often before and after. The ledger in home
 * is shared by the helpers and replaced before each test. Where an April payment has to lie in the
 * past, the clock is moved before it is brought.
 */
import { createRandom } from '../frame/random.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

interface Item {
  date: string;
  amount: number;
  isCompleted: boolean;
  isMissed: boolean;
  stream: { id: string };
}

/**
 * Four months are asked for, so a monthly bill that begins in January has up to four rows.
 */
const ITEMS = `{ items: recurringTransactionItems(startDate: "2026-01-01", endDate: "2026-04-30") {
  date amount isCompleted isMissed stream { id }
} }`;

const server = setUpTestServer();
let home: Ledger;

beforeEach(async () => {
  home = await createLedger(server);
  // Clears the streams that are there from the start, so that the rows come from the bills a test
  // enters.
  await home.scope.db.deleteFrom('recurringStream').execute();
});

/**
 * The year is put in front here. Payments of other years go through home.bring itself.
 */
const bring = (name: string, day: string, amount: number, account = 'checking') =>
  home.bring(name, amount, `2026-${day}`, { account });

const idOf = (name: string) => findOrAddMerchant(home.scope, name, 'name');

/**
 * What is given in more is spread last, so it can name a stream or override isRecurring. A refused
 * change fails right here and not in a later comparison.
 */
const repeat = async (name: string, day: string, amount: number, more = {}) =>
  expect(
    await home.mutate('Common_RecurringUpdateMerchant', {
      input: {
        merchantId: await idOf(name),
        recurrence: { isRecurring: true, frequency: 'monthly', baseDate: `2026-${day}`, amount, ...more },
      },
    }),
  ).toMatchObject({ errors: null });

const merge = async (gone: string, heir: string) =>
  expect(
    await home.mutate('Common_DeleteMerchant', { merchantId: await idOf(gone), moveToId: await idOf(heir) }),
  ).toMatchObject({ success: true });

/** Edits transactions together. */
async function rename(ids: string[], merchantName: string) {
  // The count is checked twice: the mutation is told how many to expect, and its answer has to
  // name as many.
  const answer = await home.mutate('Common_BulkUpdateTransactionsMutation', {
    selectedTransactionIds: ids,
    allSelected: false,
    expectedAffectedTransactionCount: ids.length,
    updates: { merchantName },
  });
  expect(answer).toMatchObject({ affectedCount: ids.length });
}

async function read() {
  // A row has the due day, the amount and the state: a bill of -45 that wasn't paid on 2026-02-08
  // reads "02-08 -45 missed". Being paid is looked at first, so an item with both flags would read
  // as paid.
  const { items } = await home.graphql<{ items: Item[] }>(ITEMS);
  return items.map(({ date, amount, isCompleted, isMissed }) =>
    [date.slice(5), amount, isCompleted ? 'paid' : isMissed ? 'missed' : 'open'].join(' '),
  );
}

/** A bill on the 5th, and one on the 8th that didn't come in February. */
async function startBills() {
  // The payments come before the bills are entered, so each bill has to find its past by itself.
  // The two are paid from different accounts, which lets a test take away the payments of one and
  // leave those of the other.
  for (const month of ['01', '02', '03']) await bring('Telco Home', `${month}-05`, -60);
  for (const month of ['01', '03']) await bring('Telco Mobile', `${month}-08`, -45, 'savings');
  await repeat('Telco Home', '01-05', -60);
  await repeat('Telco Mobile', '01-08', -45);
}

/**
 * The rows up to March as startBills leaves them. April isn't among them, because its state
 * depends on what a test does next.
 */
const PAST = [
  ...['01-05 -60 paid', '01-08 -45 paid', '02-05 -60 paid', '02-08 -45 missed', '03-05 -60 paid', '03-08 -45 paid'],
];

// Runs in both directions, since the result mustn't depend on whether the bill of the 5th or that
// of the 8th changes its merchant.
test.each([
  ['Telco Home', 'Telco Mobile'],
  ['Telco Mobile', 'Telco Home'],
])('both bills of a provider go on when %s goes to %s, and their past stays', async (gone, heir) => {
  await startBills();
  const before = await read();
  expect(before).toEqual([...PAST, '04-05 -60 open', '04-08 -45 open']);
  await merge(gone, heir);
  expect(await read()).toEqual(before);

  // Neither an account that was away nor the next payments, by the names that the bank knows, mix them up.
  const savings = home.accountId('savings');
  await home.graphql(`mutation { deleteAccount(id: "${savings}") { deleted } }`);
  await home.graphql(`mutation { undeleteAccount(input: { id: "${savings}" }) { undeleted } }`);
  expect(await read()).toEqual(before);
  home.setClock('2026-04-20T12:00:00Z');
  // The days are misleading on purpose: the 6th is nearer to the 5th, and the 7th nearer to the
  // 8th. The amounts decide: -46 is 1 away from -45 but 14 away from -60, so it pays the 8th. The
  // row keeps the due day and shows the sum that was paid.
  await bring('Telco Mobile', '04-06', -46, 'savings');
  await bring('Telco Home', '04-07', -60);
  expect(await read()).toEqual([...PAST, '04-05 -60 paid', '04-08 -46 paid']);
});

test.each<[string, () => Promise<unknown>]>([
  [
    'a shop that sells something else on those days',
    async () => {
      // These sums are close to the -60 of a bill and fall on or next to due days. One comes on
      // 02-08, the day on which the other bill was missed.
      for (const day of ['01-05', '02-08', '03-06']) await bring('Corner Shop', day, -58);
      await merge('Corner Shop', 'Telco Home');
    },
  ],
  [
    'a shop that takes the bills over',
    async () => {
      for (const day of ['01-05', '02-08', '03-06']) await bring('Corner Shop', day, -58);
      for (const name of ['Telco Home', 'Telco Mobile']) await merge(name, 'Corner Shop');
    },
  ],
  [
    'a bill that was canceled',
    async () => {
      // The bill is canceled after the rows were read, so the cancellation may not change a paid
      // row either.
      await repeat('Telco Mobile', '01-08', -45, { isActive: false });
      await merge('Telco Mobile', 'Telco Home');
    },
  ],
])('no past month changes with %s', async (_, change) => {
  await startBills();
  // Just the paid rows are compared, so a missed or open one may go. A day that turns paid through
  // the change would be an additional row and fail the test.
  const isPaid = (row: string) => row.endsWith('paid');
  const before = await read();
  await change();
  expect((await read()).filter(isPaid)).toEqual(before.filter(isPaid));
});

test('what an account would have paid of which nothing is heard is no more missed than before', async () => {
  await startBills();
  // The account that pays the bill of the 8th is closed after its January payment. With the March
  // payment deleted below, nothing is heard of it from then on.
  await home.scope.db
    .updateTable('account')
    .set({ closedOn: '2026-01-20' })
    .where('id', '=', home.accountId('savings'))
    .execute();
  await home.scope.db.deleteFrom('transaction').where('date', '=', '2026-03-08').execute();
  const before = await read();
  // Neither 02-08 nor 03-08 has a row, not even a missed one. The merge mustn't bring them back
  // just because the other bill's account is still in use.
  expect(before.filter((row) => row.includes(' -45 '))).toEqual(['01-08 -45 paid', '04-08 -45 open']);
  await merge('Telco Mobile', 'Telco Home');
  expect(await read()).toEqual(before);
});

test('a rule that gives the next payments to a merchant with a bill takes theirs along', async () => {
  await startBills();
  // Nothing is merged here, and the past payments keep their merchant. Only later ones that come
  // as Telco Mobile are given to Telco Home, which has a bill of its own.
  const input = {
    merchantNameCriteria: [{ operator: 'equals', value: 'Telco Mobile' }],
    setMerchantAction: 'Telco Home',
    applyToExistingTransactions: false,
  };
  await home.mutate(
    'mutation ($input: CreateTransactionRuleInput!) { createTransactionRuleV2(input: $input) { errors { message } } }',
    { input },
  );
  home.setClock('2026-04-20T12:00:00Z');
  await bring('Telco Home', '04-05', -60);
  await bring('Telco Mobile', '04-08', -45);
  // The payment of -45 now belongs to Telco Home and still pays the bill of the 8th, which was
  // entered for Telco Mobile.
  expect(await read()).toEqual([...PAST, '04-05 -60 paid', '04-08 -45 paid']);
});

test('the payments of two bills can be given to a third merchant together', async () => {
  await startBills();
  const before = await read();
  // Takes the payments of both bills in one edit, so the third merchant has to end up with two
  // bills and not with a mixture.
  const ids = (await home.list()).map(({ id }) => id);
  await rename(ids, 'Telco');
  expect(await read()).toEqual(before);
});

test.each([
  ['the latest ones', [[0, 1]]],
  ['one after another, the latest first', [[0], [1], [2]]],
  ['one after another, the oldest first', [[2], [1], [0]]],
  ['the latest ones, and then the rest', [[0, 1], [2]]],
])('a bill set apart from purchases stays beside another when its merchant is edited for %s', async (_, edits) => {
  await startBills();
  // This purchase stays behind when the three payments of -60 are edited, so Telco Home isn't left
  // empty and its bill can't be moved merely because nothing remains.
  await bring('Telco Home', '02-20', -12);
  const before = await read();
  // The purchase of -12 is left out by its amount. The indexes in the table count from the latest
  // payment, so [[0], [1], [2]] edits March, then February, then January.
  const payments = (await home.list()).filter(({ amount }) => amount === -60).map(({ id }) => id);
  // Each step is an edit of its own, so in between the payments of one bill are split between two
  // merchants. Just the end result is compared.
  for (const indexes of edits) {
    await rename(
      payments.filter((_, index) => indexes.includes(index)),
      'Telco Mobile',
    );
  }
  expect(await read()).toEqual(before);
});

/**
 * Purchases of changing size before the bill is entered. They show that a merchant also sells
 * other things, which makes a large sum on a due day less telling.
 */
const SHOPPING = { '2025-11-08': -31, '2026-01-22': -80, '2026-01-25': -8 };

// A row gives the bill's amount, the payments before and after it is entered, and one item to
// expect. With purchases in the past, -220 on the due day doesn't pay a bill of -14.99, while
// -16.99 two days late does. Without any, -420 pays a bill of -100.
test.each<[what: string, amount: number, before: object, after: object, expected: string]>([
  ['not by a large purchase on its day', -14.99, SHOPPING, { '2026-02-10': -220 }, '02-10 -14.99 missed'],
  ['by about the amount among purchases', -14.99, SHOPPING, { '2026-02-12': -16.99 }, '02-10 -16.99 paid'],
  ['by a first large power bill', -100, {}, { '2026-02-10': -420 }, '02-10 -420 paid'],
  ['by the second of them', -100, {}, { '2026-02-13': -390, '2026-03-13': -420 }, '03-10 -420 paid'],
  ['by one of winter', -100, { '2025-11-08': -90, '2025-12-14': -320 }, { '2026-02-10': -420 }, '02-10 -420 paid'],
  ['whatever is bought there later', -100, {}, { '2026-02-10': -420, '2026-03-02': -3 }, '02-10 -420 paid'],
])('a bill is paid %s', async (_, amount, before, after, expected) => {
  const bringAll = async (payments: object) => {
    for (const [day, paid] of Object.entries(payments)) await home.bring('Parcel & Post', paid as number, day);
  };
  // The bill is entered at the end of January, when just the earlier payments are known. By 18
  // March both 02-10 and 03-10 are more than five days past, so an unpaid one counts as missed.
  home.setClock('2026-01-30T12:00:00Z');
  await bringAll(before);
  await repeat('Parcel & Post', '02-10', amount);
  home.setClock('2026-03-18T12:00:00Z');
  await bringAll(after);
  expect(await read()).toContain(expected);
});

test('what comes on its day is the bill, though its merchant became one with another on that day', async () => {
  await startBills();
  // Telco Home has its bill already, so this moves it from the 5th to the 18th. Its three payments
  // stay on the 5th and speak for the old day.
  await repeat('Telco Home', '01-18', -60);
  await merge('Telco Mobile', 'Telco Home');
  // It comes on the new due day at a slightly different price, and has to be taken for the bill
  // all the same.
  await bring('Telco Home', '03-18', -61.5);
  home.setClock('2026-03-30T12:00:00Z');
  expect(await read()).toContain('03-18 -61.5 paid');
});

test('of several bills, the own one of a merchant comes first', async () => {
  await startBills();
  // Telco Mobile now has two bills, but the field asked for below holds a single one. It has to be
  // its own of -45 and not the -60 that came with the merge.
  await merge('Telco Home', 'Telco Mobile');
  const { merchant } = await home.graphql<{ merchant: object }>(
    'query ($id: ID!) { merchant(id: $id) { recurringTransactionStream { amount } } }',
    { id: await idOf('Telco Mobile') },
  );
  expect(merchant).toEqual({ recurringTransactionStream: { amount: -45 } });
});

test('what a canceled bill still costs is no early payment of another', async () => {
  // One bill falls on the 20th at -65. The other is about -100 on the 8th, and is canceled before
  // the merge.
  for (const month of ['01', '02', '03']) await bring('Telco Home', `${month}-20`, -65);
  for (const [month, amount] of Object.entries({ '01': -100, '02': -104, '03': -98 })) {
    await bring('Power', `${month}-08`, amount);
  }
  await repeat('Telco Home', '01-20', -65);
  await repeat('Power', '01-08', -100, { isActive: false });
  await merge('Power', 'Telco Home');
  home.setClock('2026-04-10T12:00:00Z');
  await bring('Power', '04-08', -90);
  // The -90 of 8 April comes twelve days before the 20th, so it could pass for an early payment of
  // the -65. It is shown as paid on the canceled bill's day, and the other bill stays open.
  expect((await read()).slice(-2)).toEqual(['04-08 -90 paid', '04-20 -65 open']);
});

test('a canceled bill leaves the payment to the one that goes on', async () => {
  await startBills();
  await merge('Telco Mobile', 'Telco Home');
  const streams = await home.scope.db.selectFrom('recurringStream').select(['id', 'cents']).execute();
  // Streams hold cents, so -45_00 is the bill of -45. Once both bills belong to one merchant, its
  // id no longer tells which is meant, and the stream's id has to be given.
  const mobile = streams.find(({ cents }) => cents === -45_00);
  await repeat('Telco Home', '01-08', -45, { streamId: mobile?.id, isActive: false });
  home.setClock('2026-04-20T12:00:00Z');
  await bring('Telco Home', '04-08', -50);
  // With the bill of the 8th canceled, -50 on 04-08 pays the one of the 5th, though it comes three
  // days late and is 10 less. The canceled bill has no April row, but its past stays.
  expect((await read()).slice(-2)).toEqual(['03-08 -45 paid', '04-05 -50 paid']);
});

test('what a shop was paid before it got a subscription tells which payment is none of it', async () => {
  for (const month of ['01', '02', '03']) await bring('Telco Home', `${month}-05`, -15);
  // The shop has its own habit of -16 around the 18th, just 1 away from the price of the
  // subscription that it gets by the merge.
  for (const day of ['01-18', '02-18', '03-17']) await bring('Corner Shop', day, -16);
  await repeat('Telco Home', '01-05', -15);
  await merge('Telco Home', 'Corner Shop');
  home.setClock('2026-04-28T12:00:00Z');
  await bring('Corner Shop', '04-18', -16);
  // The April payment is of the shop's own kind, so it doesn't pay 04-05 thirteen days late. That
  // day is missed by the 28th.
  expect((await read()).slice(-2)).toEqual(['03-05 -15 paid', '04-05 -15 missed']);
});

test('each bill of a merchant is changed and ended by itself', async () => {
  await startBills();
  await merge('Telco Mobile', 'Telco Home');
  const streams = await home.scope.db.selectFrom('recurringStream').select(['id', 'cents']).execute();
  const mobile = streams.find(({ cents }) => cents === -45_00);
  await repeat('Telco Home', '01-08', -50, { streamId: mobile?.id });
  expect((await read()).slice(-2)).toEqual(['04-05 -60 open', '04-08 -50 open']);
  // Ending a bill through isRecurring takes its past rows away too: the row before 04-05 is now
  // 03-05 and no longer 03-08. Canceling it through isActive leaves the paid ones.
  await repeat('Telco Home', '01-08', -50, { streamId: mobile?.id, isRecurring: false });
  expect((await read()).slice(-2)).toEqual(['03-05 -60 paid', '04-05 -60 open']);
});

test('a payment whose day is corrected after a merge is that of another month', async () => {
  await startBills();
  await merge('Telco Mobile', 'Telco Home');
  const payment = (await home.list()).find(({ amount, date }) => amount === -45 && date === '2026-03-08');
  // The one payment fills the gap of February and leaves one in March, so both months have to be
  // told anew.
  await home.mutate('Mobile_UpdateTransactionDetailScreen', { input: { id: payment?.id, date: '2026-02-08' } });
  const bills = (await read()).filter((row) => row.includes(' -45 '));
  expect(bills).toEqual(['01-08 -45 paid', '02-08 -45 paid', '03-08 -45 missed', '04-08 -45 open']);
});

test('a bill whose whole past is corrected after a merge has its payments of other prices', async () => {
  // The first payment is 8 below the later ones. It still has to be found as the bill's when the
  // past is gone through again.
  for (const [month, amount] of Object.entries({ '01': -52, '02': -60, '03': -60 })) {
    await bring('Telco Home', `${month}-05`, amount);
  }
  // A small purchase that comes along with the merge, so the merchant isn't paid for the bill
  // alone.
  await bring('Corner Shop', '02-20', -3);
  await repeat('Telco Home', '01-05', -60);
  await merge('Corner Shop', 'Telco Home');
  // Moves the base date by a day, and with it each due day. The payments are still those of the
  // 5th, but their rows now read the 4th.
  await repeat('Telco Home', '01-04', -60);
  expect(await read()).toEqual(['01-04 -52 paid', '02-04 -60 paid', '03-04 -60 paid', '04-04 -60 open']);
});

test('bills that were merged by mistake part again with their payments', async () => {
  await startBills();
  const before = await read();
  await merge('Telco Mobile', 'Telco Home');
  const ids = (await home.list()).filter(({ amount }) => amount === -45).map(({ id }) => id);
  // Sends the payments of -45 back under their old name, and their bill has to follow them without
  // being entered again.
  await rename(ids, 'Telco Mobile');
  expect(await read()).toEqual(before);
  home.setClock('2026-04-20T12:00:00Z');
  await bring('Telco Mobile', '04-08', -45);
  await bring('Telco Home', '04-05', -60);
  expect(await read()).toEqual([...PAST, '04-05 -60 paid', '04-08 -45 paid']);
  // The two earlier payments and the one of April.
  expect((await home.list({ search: 'Telco Mobile' })).length).toBe(3);
});

test('a merchant that is deleted while its account is away comes back with its bill', async () => {
  await startBills();
  const before = await read();
  const savings = home.accountId('savings');
  await home.graphql(`mutation { deleteAccount(id: "${savings}") { deleted } }`);
  // Without an heir, the merchant is deleted while its payments are hidden with their account.
  // When the account returns, the payments need both their merchant and its bill back.
  await home.mutate('Common_DeleteMerchant', { merchantId: await idOf('Telco Mobile') });
  expect((await read()).filter((row) => row.includes(' -45 '))).toEqual([]);
  await home.graphql(`mutation { undeleteAccount(input: { id: "${savings}" }) { undeleted } }`);
  expect(await read()).toEqual(before);
});

/**
 * The bill is entered at -110, so no payment fits it exactly. The -140 of February is the unusual
 * one that correctLargest looks for.
 */
const POWER: [day: string, amount: number][] = [
  ['01-12', -100],
  ['02-12', -140],
  ['03-12', -115],
];

async function bringPower(account: string) {
  for (const [day, amount] of POWER) await bring('Power', day, amount, account);
}

/**
 * This and the next are functions, because home is replaced several times within a test and the
 * account has to be looked up in the current one.
 */
const deleteSavings = () => home.graphql(`mutation { deleteAccount(id: "${home.accountId('savings')}") { deleted } }`);

const deleteBank = () => home.deleteConnectionOf('savings');

async function correctLargest(changes: object) {
  // Found by its amount, so this has to run before anything else changes that amount.
  const payment = (await home.list()).find(({ amount }) => amount === -140);
  await home.mutate('Mobile_UpdateTransactionDetailScreen', { input: { id: payment?.id, ...changes } });
}

test.each<[string, () => Promise<unknown>]>([
  ['its account is deleted', deleteSavings],
  [
    'its account is deleted, and another brings its payments again',
    () => deleteSavings().then(() => bringPower('checking')),
  ],
  ['its bank is removed', deleteBank],
  ['its bank is removed and linked anew', () => deleteBank().then(() => bringPower('checking'))],
  ['the day of an unusual payment is corrected', () => correctLargest({ date: '2026-02-14' })],
  ['the amount of one is corrected', () => correctLargest({ amount: -141 })],
])('a bill that shares its merchant is told as one that does not once %s', async (_, change) => {
  // Plays the same story in a new ledger, with or without a merge before the change. The run
  // without one is the measure for the other two, so no expected rows are written out.
  async function live(gone?: string, heir = '') {
    home = await createLedger(server);
    await home.scope.db.deleteFrom('recurringStream').execute();
    await bringPower('savings');
    // The shop is paid one day before the power bill is due, so after a merge its -75 lies closest
    // to hand for a due day that lost its payment.
    for (const month of ['01', '02', '03']) await bring('Corner Shop', `${month}-11`, -75);
    await repeat('Power', '01-12', -110);
    if (gone) await merge(gone, heir);
    await change();
    return read();
  }
  const alone = await live();
  expect(await live('Power', 'Corner Shop')).toEqual(alone);
  expect(await live('Corner Shop', 'Power')).toEqual(alone);
});

/**
 * Nothing here is grouped by merchant, as merchants are what the test changes. What remains are
 * sums, counts and balances that a merge has no reason to touch.
 */
const FIGURES = `query ($first: Date!, $last: Date!) {
  accounts { name displayBalance }
  aggregateSnapshots(filters: { startDate: $first }) { date assetsBalance liabilitiesBalance }
  reports(filters: { startDate: $first, endDate: $last }, groupBy: [category], groupByTimeframe: month) {
    groupBy { date category { name } } summary { count sum }
  }
  budgetData(startMonth: $first, endMonth: $last) { totalsByMonth {
    totalIncome { plannedAmount actualAmount remainingAmount }
    totalExpenses { plannedAmount previousMonthRolloverAmount actualAmount remainingAmount }
  } }
  aggregatedRecurringItems(startDate: $first, endDate: $last) { aggregatedSummary {
    income { count total completed } expense { count total completed } creditCard { count total completed }
  } }
  savingsGoals { name currentBalance }
}`;

test('whichever merchants of a household become one, its figures stay', async () => {
  const sample = await server.createHousehold({ sample: true, transactions: 4000 });
  const random = createRandom('merchants');
  const today = sample.scope.today();
  const span = { first: `${today.slice(0, 4)}-01-01`, last: `${today.slice(0, 4)}-12-31` };
  const before = await sample.graphql(FIGURES, span);
  // The merges build on one another, so later ones can meet merchants that already hold several
  // bills. The list is read anew each time, because a merchant that is gone can't be picked again.
  for (let count = 0; count < 12; count++) {
    const { merchants } = await sample.graphql<{ merchants: { id: string; hasActiveRecurringStreams: boolean }[] }>(
      '{ merchants(limit: 500) { id hasActiveRecurringStreams } }',
    );
    // The heir has a bill in any case. The other may have one or not, so both kinds of merges can
    // occur.
    const heir = random.pick(merchants.filter((merchant) => merchant.hasActiveRecurringStreams));
    const gone = random.pick(merchants.filter(({ id }) => id !== heir.id));
    await sample.graphql('Common_DeleteMerchant', { merchantId: gone.id, moveToId: heir.id });
  }
  expect(await sample.graphql(FIGURES, span)).toEqual(before);
});
