import type { SystemCategory } from '../categories/defaults.ts';
import { HOUR_MS } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { createBudgetingHome } from '../testing/budgeting.ts';
import { CARD, CHECKING, createBank, readRows, setUpPlaid } from '../testing/plaidHome.ts';
import { tellTransfer, toAccount } from '../testing/scriptedPlaid.ts';
import { putRight } from '../updates/putRight.ts';

const { server, link } = setUpPlaid();

const UPDATE = 'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { __typename } }';
const SPLIT =
  'mutation ($input: UpdateTransactionSplitMutationInput!) { updateTransactionSplit(input: $input) { errors { message } } }';
const RULE =
  'mutation ($input: CreateTransactionRuleInput!) { createTransactionRuleV2(input: $input) { errors { message } } }';

async function startHome() {
  const home = await createBudgetingHome(server);
  await home.scope.db.deleteFrom('account').execute();
  await home.scope.db.updateTable('user').set({ name: 'Alex Morgan' }).where('id', '=', home.user.id).execute();
  return {
    ...home,
    sort: (id: string | undefined, category: SystemCategory) =>
      home.graphql(UPDATE, { input: { id, category: home.categoryId(category) } }),
    async sync() {
      home.advanceClock(2 * HOUR_MS);
      await home.graphql('mutation { forceRefreshAllAccounts { success } }');
      await server.runJobs();
    },
  };
}

const RENT = { account_id: CHECKING, amount: 1850 };

test('rent that goes by Zelle is spent, in the budget and a bill, and goes on as it was sorted once', async () => {
  const home = await startHome();
  const item = createBank();
  const pay = (date: string, code: string) =>
    tellTransfer(item, { ...RENT, name: `Zelle payment to Maple Court ${code}`, date });
  for (const [month, code] of [
    ['2025-12', 'JPM99CY6R3DE'],
    ['2026-01', 'JPM99QOBZTDU'],
    ['2026-02', 'JPM99CHV2XTE'],
  ]) {
    pay(`${month}-03`, code!);
  }
  await link(home, item);
  const rent = { name: 'Maple Court', systemCategory: 'uncategorized', cents: -1850_00 };
  expect(await readRows(home)).toMatchObject([rent, rent, rent]);
  const { recurringTransactionStreams: bills } = await home.graphql<{ recurringTransactionStreams: unknown[] }>(
    '{ recurringTransactionStreams(includePending: true) { stream { name } } }',
  );
  expect(bills).toEqual([{ stream: { name: 'Maple Court' } }]);

  const rows = await readRows(home);
  await home.sort(rows.at(-1)?.id, 'rent');
  pay('2026-03-18', 'JPM99XWABKLM');
  await home.sync();
  expect((await readRows(home)).at(-1)).toMatchObject({ ...rent, systemCategory: 'rent' });
  expect((await home.read('2026-03-01')).category('rent')).toMatchObject([[0, 0, 1850, -1850]]);
});

test('a gift to somebody whom the household pays each week sorts none of the next payments', async () => {
  const home = await startHome();
  const item = createBank();
  const pay = (date: string) =>
    tellTransfer(item, { account_id: CHECKING, amount: 60, name: 'Zelle payment to Ann Lee', date });
  pay('2026-02-20');
  await link(home, item);
  await home.sort((await readRows(home)).at(-1)?.id, 'child_care');
  for (const date of ['2026-02-27', '2026-03-06', '2026-03-13']) {
    pay(date);
    await home.sync();
  }
  await home.sort((await readRows(home)).at(-1)?.id, 'gifts');
  pay('2026-03-18');
  await home.sync();
  const sorted = (await readRows(home)).map(({ systemCategory }) => systemCategory);
  expect(sorted).toEqual(['child_care', 'child_care', 'child_care', 'gifts', 'child_care']);
});

/** What a bank writes, what Plaid calls it, and how the household sees it. */
const TOLD = [
  ['Zelle', 'TRANSFER_OUT_FROM_APPS', 80, 'Zelle', 'uncategorized', { merchant_name: 'Zelle' }],
  ['ZELLE PAYMENT FROM JANE DOE', 'ACCOUNT_TRANSFER', -45, 'Jane Doe', 'other_income'],
  ['VENMO PAYMENT ALEX MORGAN', 'TRANSFER_OUT_FROM_APPS', 30, 'Venmo', 'uncategorized', { merchant_name: 'Venmo' }],
  ['Draft 001042', 'OTHER_TRANSFER_OUT', 120, 'Draft', 'uncategorized', { check_number: '1042' }],
  ['BILL PAY MAPLE COURT APTS', 'ACCOUNT_TRANSFER', 1850, 'Maple Court Apts', 'uncategorized'],
  ['POS REFUND HOME DEPOT', 'OTHER_TRANSFER_IN', -32, 'Home Depot', 'uncategorized'],
  ['REMOTE DEPOSIT', 'DEPOSIT', -500, 'Remote Deposit', 'other_income'],
  ['CASH WITHDRAWAL', 'ACCOUNT_TRANSFER', 60, 'Cash Withdrawal', 'cash_and_atm'],
  // What only moved
  ['ZELLE PAYMENT TO ALEX MORGAN', 'ACCOUNT_TRANSFER', 300, 'Alex Morgan', 'transfer'],
  ['NORTHERN BANK ETRANSFER', 'ACCOUNT_TRANSFER', 250, 'Northern Bank Etransfer', 'transfer'],
  ['SAVINGS BOND PURCHASE', 'SAVINGS', 1000, 'Savings Bond', 'transfer'],
  ['ACME CORP DIRECT DEPOSIT', 'ACCOUNT_TRANSFER', -400, 'Acme Corp Direct Deposit', 'transfer'],
  ['BRANCH DEPOSIT', 'DEPOSIT', -200, 'Branch Deposit', 'transfer', { account_id: CARD }],
] as const;

test("what a bank's words tell of a payment counts, and all other transfers only move", async () => {
  const home = await startHome();
  const item = createBank();
  const days = TOLD.map((_, index) => `2026-02-${String(index + 10)}`);
  for (const [index, [name, kind, amount, , , more]] of TOLD.entries()) {
    tellTransfer(item, { account_id: CHECKING, name, amount, date: days[index]!, ...more }, kind);
  }
  await link(home, item);
  const rows = await readRows(home);
  expect(rows.map(({ name, systemCategory }) => [name, systemCategory])).toEqual(
    TOLD.map(([, , , name, category]) => [name, category]),
  );

  // Wages are told apart from other transfers once somebody has done so.
  await home.sort(rows.find(({ cents }) => cents === 400_00)?.id, 'paychecks');
  const wages = { name: 'ACME CORP DIRECT DEPOSIT', amount: -410, date: '2026-03-18' };
  tellTransfer(item, { account_id: CHECKING, ...wages });
  await home.sync();
  expect((await readRows(home)).at(-1)).toMatchObject({ cents: 410_00, systemCategory: 'paychecks' });
});

describe('a payment that is booked under another name than while it was pending', () => {
  const BOOKED = { ...RENT, name: 'Zelle payment to Maple Court' };

  async function startPending() {
    const home = await startHome();
    const item = createBank();
    tellTransfer(item, { ...BOOKED, date: '2026-02-03' });
    const pending = { ...RENT, name: 'ZELLE TRANSFER PENDING', date: '2026-03-17', pending: true };
    const { transaction_id: pending_transaction_id } = tellTransfer(item, pending);
    await link(home, item);
    const [earlier, waiting] = await readRows(home);
    await home.sort(earlier?.id, 'rent');
    async function book() {
      tellTransfer(item, { ...BOOKED, date: '2026-03-18', pending_transaction_id });
      await home.sync();
      return (await readRows(home)).find(({ id }) => id === waiting?.id);
    }
    return { home, earlierId: earlier!.id, id: waiting!.id, book };
  }

  test('is named and sorted anew', async () => {
    const { book } = await startPending();
    expect(await book()).toMatchObject({ name: 'Maple Court', systemCategory: 'rent', pending: false });
  });

  test('is named anew in its parts, too', async () => {
    const { home, id, book } = await startPending();
    const splitData = [1000, 850].map((amount) => ({ amount: -amount, categoryId: home.categoryId('rent') }));
    await home.graphql(
      'mutation { updateHouseholdPreferences(input: { pendingTransactionsCanBeEdited: true }) { __typename } }',
    );
    await home.graphql(SPLIT, { input: { transactionId: id, splitData } });
    await book();
    const { results } = (
      await home.graphql<{ allTransactions: { results: object[] } }>(
        '{ allTransactions(filters: { startDate: "2026-03-01", endDate: "2026-03-31" }) { results { merchant { name } } } }',
      )
    ).allTransactions;
    expect(results).toEqual(Array(2).fill({ merchant: { name: 'Maple Court' } }));
  });

  test('keeps what somebody chose for it', async () => {
    const { home, id, book } = await startPending();
    await home.sort(id, 'gifts');
    expect(await book()).toMatchObject({ name: 'Maple Court', systemCategory: 'gifts' });
  });

  test('is what the rules for its new name make of it', async () => {
    const { home, book } = await startPending();
    const input = {
      merchantNameCriteria: [{ operator: 'equals', value: 'Maple Court' }],
      setMerchantAction: 'Our home',
      setCategoryAction: home.categoryId('home_improvement'),
    };
    await home.graphql(RULE, { input });
    expect(await book()).toMatchObject({ name: 'Our home', systemCategory: 'home_improvement' });
  });

  test('keeps the name that somebody gave its merchant', async () => {
    const { home, id, book } = await startPending();
    const pending = home.scope.db.selectFrom('transaction').select('merchantId').where('id', '=', id);
    await home.mutate('Common_UpdateMerchant', { input: { ...(await pending.executeTakeFirst()), name: 'Our home' } });
    expect(await book()).toMatchObject({ name: 'Our home' });
  });

  test('stays a half of what only moved', async () => {
    const { home, earlierId, id, book } = await startPending();
    const { db } = home.scope;
    await db.insertInto('transferPair').values({ id: newId(), outId: id, inId: earlierId }).execute();
    const categoryId = home.categoryId('transfer');
    await db.updateTable('transaction').set({ categoryId }).where('id', '=', id).execute();
    expect(await book()).toMatchObject({ name: 'Maple Court', systemCategory: 'transfer' });
  });
});

test('payments that had come as transfers are sorted anew once, and budgets of months that are over go on as they did', async () => {
  const home = await startHome();
  const { db } = home.scope;
  const item = createBank();
  const listed = [
    ['2026-01-03', 1850, 'Zelle payment to Maple Court'],
    ['2026-02-03', 1850, 'Zelle payment to Maple Court'],
    ['2026-03-03', 1850, 'Zelle payment to Maple Court'],
    ['2026-03-04', 90, 'PURCHASE SHARES ONLINE', 'Sharehouse'],
    ['2026-03-05', 300, 'Zelle payment to Robin'],
    ['2026-03-05', -300, 'Zelle payment from Alex'],
    ['2026-03-06', 250, 'NORTHERN BANK TRANSFER'],
    ['2026-03-07', 250, 'NORTHERN BANK TRANSFER'],
  ] as const;
  for (const [date, amount, name, merchant_name = null] of listed) {
    const account_id = amount > 0 ? CHECKING : 'acc-savings-3333';
    tellTransfer(item, { account_id, date, amount, name, merchant_name });
  }
  item.accounts.push(toAccount('acc-savings-3333', 'Rainy Days', ['depository', 'savings'], 300));
  await link(home, item);
  const categoryId = home.categoryId('transfer');
  await db.updateTable('transaction').set({ categoryId, wasUnknown: false }).execute();
  await db.deleteFrom('transferPair').execute();
  await db.updateTable('plaidTransaction').set({ isToSort: true }).execute();
  // A line without a name was its own then.
  const unnamed = db.updateTable('plaidTransaction').set({ merchant: 'NORTHERN BANK TRANSFER' });
  await unnamed.where('merchant', '=', 'Northern Bank Transfer').execute();
  await home.plan('rent', '2026-01-01', 2000, true);
  await home.update('rent', { rolloverEnabled: true, rolloverStartMonth: '2026-01-01' });
  const came = await readRows(home);
  await home.sort(came[1]?.id, 'rent');
  await home.sort(came.at(-1)?.id, 'gifts');
  const readRent = async () => (await home.read('2026-01-01', '2026-03-01')).category('rent');
  expect(await readRent()).toEqual([
    [2000, 0, 0, 2000],
    [2000, 2000, 1850, 2150],
    [2000, 2150, 0, 4150],
  ]);

  const putAllRight = async () => {
    await home.scope.schedule(putRight, {});
    await server.runJobs();
    return (await readRows(home)).map(({ systemCategory }) => systemCategory);
  };
  const moved = Array(4).fill('transfer');
  expect(await putAllRight()).toEqual(['rent', 'rent', 'rent', ...moved, 'gifts']);
  expect(await readRent()).toEqual([
    [2000, 0, 1850, 2000],
    [2000, 2000, 1850, 2150],
    [2000, 2150, 1850, 2300],
  ]);

  await db.updateTable('transaction').set({ categoryId, categoryOverriddenAt: null }).execute();
  expect(await putAllRight()).toEqual(Array(8).fill('transfer'));
});
