/*
 * Checks that a monthly bill keeps its paid months and awaits the next payment when its payments
 * pass to another merchant, by single edits, bulk edits, rules or the deletion of a merchant.
 * Before each test a new ledger gets three payments and a bill that they pay. A test then renames
 * or merges, may move the clock on and bring another payment under the bank's name, and compares
 * the months as short texts. Payments, ledger and clock are shared state, so the order of steps
 * within a test matters.
 */
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

interface Item {
  date: string;
  isCompleted: boolean;
  stream: { name: string };
}

/**
 * The range ends with April, so a due date or payment in May never shows up in the results, even
 * where the clock has reached May 20.
 */
const ITEMS = `{ recurringTransactionItems(startDate: "2026-01-01", endDate: "2026-04-30") {
  date isCompleted stream { name }
} }`;

const server = setUpTestServer();
let home: Ledger;
/** This year's payments, oldest first, and something else from the same merchant. */
let payments: string[];
let extra: string;

const bring = (name: string, day: string, amount = -10, account = 'checking') =>
  home.bring(name, amount, `2026-${day}`, { account });

const idOf = (name: string) => findOrAddMerchant(home.scope, name, 'name');

/**
 * Checking for errors here makes a refused setup fail at once, not later as a puzzling list of
 * months.
 */
const repeat = async (name: string, recurrence: object) =>
  expect(
    await home.mutate('Common_RecurringUpdateMerchant', {
      input: { merchantId: await idOf(name), recurrence },
    }),
  ).toMatchObject({ errors: null });
const MONTHLY = { isRecurring: true, frequency: 'monthly', baseDate: '2026-01-05', amount: -10 };

// The payments must exist before the bill is set up, as the tests expect January to March to be
// paid from the start. The extra one differs in amount (-3, not -10) and day, so it pays no due
// date.
beforeEach(async () => {
  home = await createLedger(server);
  await home.scope.db.deleteFrom('recurringStream').execute();
  payments = [];
  for (const month of ['01', '02', '03']) payments.push(await bring('REEL.COM', `${month}-05`));
  extra = await bring('REEL.COM', '02-20', -3);
  await repeat('REEL.COM', MONTHLY);
});

const update = (id: string | undefined, name: string) =>
  home.mutate('Mobile_UpdateTransactionDetailScreen', { input: { id, name } });

/** What the app offers after an edit: to rename what is still to come, and on demand what was there before. */
const acceptOffer = (applyToExistingTransactions: boolean, from = 'REEL.COM', to = 'Reel') =>
  home.mutate(
    'mutation ($input: CreateTransactionRuleInput!) { createTransactionRuleV2(input: $input) { errors { message } } }',
    {
      input: {
        merchantNameCriteria: [{ operator: 'equals', value: from }],
        setMerchantAction: to,
        applyToExistingTransactions,
      },
    },
  );

const edit = async (ids: string[]) =>
  home.mutate('Common_BulkUpdateTransactionsMutation', {
    selectedTransactionIds: ids,
    allSelected: false,
    expectedAffectedTransactionCount: ids.length,
    updates: { merchantName: 'Reel' },
  });

/**
 * Turns an item of 2026-04-05 that isn't completed into "04-05 Reel open", so one comparison
 * covers date, merchant and state together.
 */
const readMonths = async () => {
  const { recurringTransactionItems: items } = await home.graphql<{ recurringTransactionItems: Item[] }>(ITEMS);
  return items.map(
    ({ date, isCompleted, stream }) => `${date.slice(5)} ${stream.name} ${isCompleted ? 'paid' : 'open'}`,
  );
};

const [reel, former] = [(month: string) => `${month}-05 Reel paid`, (month: string) => `${month}-05 REEL.COM paid`];

test.each<[string, () => Promise<unknown>, string[]]>([
  ['the offer is accepted for all payments', () => acceptOffer(true), ['01', '02', '03'].map(reel)],
  ['it is accepted for those to come', () => acceptOffer(false), [former('01'), former('02'), reel('03')]],
  ['all is edited together', () => edit([...payments, extra]), ['01', '02', '03'].map(reel)],
  [
    'one after another is edited',
    async () => {
      // Newest first, and the spread makes a new array, so reversing leaves the shared payments in
      // order. March is at Reel already. Once February follows, two are given against January
      // alone staying, which is enough for the bill to go on at Reel. January comes last, when
      // that stream has ended.
      for (const id of [...payments, extra].reverse()) await edit([id]);
    },
    ['01', '02', '03'].map(reel),
  ],
])('a paid bill stays paid when %s', async (_, rename, expected) => {
  // One payment of three isn't most of them, so this edit by itself leaves the bill at REEL.COM.
  // Each case starts from this split.
  await update(payments[2], 'Reel');
  await rename();
  expect(await readMonths()).toEqual([...expected, '04-05 Reel open']);

  home.setClock('2026-04-20T12:00:00Z');
  // The bank still uses the former name, yet the payment has to land at Reel in every case.
  await bring('REEL.COM', '04-05');
  expect(await readMonths()).toEqual([...expected, reel('04')]);
});

test('a bill goes with its payments, though its merchant has something else, and another is where they go', async () => {
  await edit(payments);
  expect(await readMonths()).toEqual([...['01', '02', '03'].map(reel), '04-05 Reel open']);

  for (const month of ['01', '02', '03']) await bring('Tunes', `${month}-07`, -4);
  await repeat('Tunes', { ...MONTHLY, baseDate: '2026-01-07', amount: -4 });
  // Oldest first: after January, one is given and two stay, so the bill stays too. After February
  // it is two against one, and the whole bill moves, since March, which stays, is later than the
  // first one given.
  for (const id of payments) await update(id, 'Tunes');
  expect(await readMonths()).toEqual([
    ...['01', '02', '03'].flatMap((month) => [`${month}-05 Tunes paid`, `${month}-07 Tunes paid`]),
    ...['04-05 Tunes open', '04-07 Tunes open'],
  ]);
});

test('a bill that was set apart by hand gets its next payment, though the bank calls all of them the same', async () => {
  // Until the real payment comes, this one passes for it.
  home.setClock('2026-04-06T12:00:00Z');
  await bring('REEL.COM', '04-06', -1);
  await edit(payments);
  home.setClock('2026-04-20T12:00:00Z');
  // Only the payment of 04-05 may be claimed: -3 is neither the bill's amount nor that of the last
  // known payment, and by 04-18 April's due date is already paid.
  for (const [day, amount] of Object.entries({ '04-04': -3, '04-05': -10, '04-18': -10 })) {
    await bring('REEL.COM', day, amount);
  }
  expect(await readMonths()).toEqual(['01', '02', '03', '04'].map(reel));
  const others = (await home.list()).filter(({ merchant }) => merchant.name === 'REEL.COM');
  expect(others.map(({ date }) => date)).toEqual(['2026-04-18', '2026-04-06', '2026-04-04', '2026-02-20']);
});

test('a bill that is found later goes on where a rule takes its next payment', async () => {
  // Removes the bill from the setup, so that the rule exists first and finds no stream to lead on.
  // The bill must then move when the rule takes April's payment.
  await home.scope.db.deleteFrom('recurringStream').execute();
  await acceptOffer(false);
  await repeat('REEL.COM', MONTHLY);
  home.setClock('2026-04-20T12:00:00Z');
  await bring('REEL.COM', '04-05');
  expect(await readMonths()).toEqual([...['01', '02', '03'].map(former), reel('04')]);
});

test('months before a new name stay as they were, whatever that merchant has and whichever account goes', async () => {
  // These fall on or next to due dates of the bill, but belong to Reel for another amount. January
  // and February must still be shown as paid at REEL.COM.
  for (const day of ['01-06', '02-05']) await bring('Reel', day, -4);
  await update(payments[2], 'Reel');
  await acceptOffer(false);
  const expected = [former('01'), former('02'), reel('03')];
  expect(await readMonths()).toEqual([...expected, '04-05 Reel open']);

  const id = home.accountId('checking');
  await home.graphql(`mutation { deleteAccount(id: "${id}") { deleted } }`);
  home.setClock('2026-04-20T12:00:00Z');
  // The next payment comes from another account while the one that paid all earlier months is
  // deleted. After its return, those months must read as before.
  await bring('REEL.COM', '04-05', -10, 'savings');
  await home.graphql(`mutation { undeleteAccount(input: { id: "${id}" }) { undeleted } }`);
  expect(await readMonths()).toEqual([...expected, reel('04')]);
});

test('a bill that comes back to a name, or takes over one that had ended, keeps all of the past', async () => {
  await acceptOffer(false);
  home.setClock('2026-04-20T12:00:00Z');
  await bring('REEL.COM', '04-05');
  // The opposite rule leads the bill back to a merchant where its earlier stream has ended. April
  // stays under Reel, as it was paid there.
  await acceptOffer(false, 'Reel', 'REEL.COM');
  const expected = [former('01'), former('02'), former('03'), reel('04')];
  expect(await readMonths()).toEqual(expected);

  home.setClock('2026-05-20T12:00:00Z');
  await bring('REEL.COM', '05-05');
  const variables = { merchantId: await idOf('Reel'), moveToId: await idOf('REEL.COM') };
  expect(await home.mutate('Common_DeleteMerchant', variables)).toMatchObject({ success: true });
  expect(await readMonths()).toEqual(['01', '02', '03', '04'].map(former));
});

test.each([
  ['REEL.COM', 'Reel'],
  ['Reel', 'REEL.COM'],
])('two bills that were one all along keep the past of both when %s goes to %s', async (gone, heir) => {
  home.setClock('2026-05-20T12:00:00Z');
  for (const month of ['04', '05']) await bring('Reel', `${month}-05`);
  await repeat('Reel', { ...MONTHLY, baseDate: '2026-04-05' });
  const variables = { merchantId: await idOf(gone), moveToId: await idOf(heir) };
  expect(await home.mutate('Common_DeleteMerchant', variables)).toMatchObject({ success: true });
  // April is listed once and as paid: the bill of REEL.COM had no payment for it, but that of Reel
  // did.
  expect(await readMonths()).toEqual(['01', '02', '03', '04'].map((month) => `${month}-05 ${heir} paid`));
});

test('a bill that still waits for a review gets its next payment too, after all others were given another name', async () => {
  // New payments are claimed only for approved streams, so the one of April isn't handed over on
  // arrival. It has to reach Reel once the bill is approved below.
  await home.scope.db.updateTable('recurringStream').set({ reviewStatus: 'pending' }).execute();
  await edit([...payments, extra]);
  home.setClock('2026-04-20T12:00:00Z');
  await bring('REEL.COM', '04-05');
  await repeat('Reel', { isRecurring: true });
  expect(await readMonths()).toEqual(['01', '02', '03', '04'].map(reel));
});

test('a form that leaves the switch of a canceled bill off changes nothing', async () => {
  await repeat('REEL.COM', { isActive: false });
  const before = await home.scope.db.selectFrom('recurringStream').selectAll().execute();
  await repeat('REEL.COM', { ...MONTHLY, isRecurring: false, isActive: false });
  // Comparing whole rows also catches a changed base date, amount or pause that the list of months
  // wouldn't reveal.
  expect(await home.scope.db.selectFrom('recurringStream').selectAll().execute()).toEqual(before);
  expect(await readMonths()).toEqual(['01', '02', '03'].map(former));
});
