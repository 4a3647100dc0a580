import { createManualAccount } from '../accounts/editing.ts';
import { newId } from '../frame/ids.ts';
import { countOldSnapshots, deleteOldSnapshots } from '../history/oldSnapshots.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { createGoalsHome } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { addTransactions, removeTransactions } from '../transactions/writes.ts';
import { settle } from './accountLinks.ts';

const server = setUpTestServer();

const UPDATE_ACCOUNT =
  'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }';

/** A goal with all that an account holds on 18 March, and a plan of $400 a month. */
async function createWholeHome(type: 'depository' | 'brokerage', includeRebalancesInBudget = false) {
  const home = await createGoalsHome(server);
  const { id: wholeId } = await createManualAccount(home.scope, {
    type,
    subtype: type === 'depository' ? 'savings' : 'brokerage',
    name: 'Whole',
    displayBalance: 8000,
    includeInNetWorth: true,
  });
  const goalId = await home.addGoal({ targetAmount: 12_000 });
  await home.change('setSavingsGoalBudgetAmount', 'SetSavingsGoalBudgetAmountInput', {
    ...{ savingsGoalId: goalId, month: '2026-03-01', amount: 400, applyToFuture: true },
  });
  await home.change('createGoalAccountInitialContributions', 'GoalAccountInitialContributionInput', {
    accountId: wholeId,
    contributedGoals: [{ goalId, useEntireBalance: true, includeRebalancesInBudget }],
  });
  let count = 0;

  return {
    ...home,
    wholeId,
    goalId,
    setBalance: (displayBalance: number) => home.mutate(UPDATE_ACCOUNT, { input: { id: wholeId, displayBalance } }),
    /** Adds a transaction as a bank tells of it. A cash account's balance follows. */
    async tell(name: string, amount: number, date: string, category: Parameters<typeof home.categoryId>[0], more = {}) {
      const id = newId();
      const row = {
        ...{ id, accountId: wholeId, date, cents: amount * 100, statement: name, isManual: false, isTrade: false },
        inBalanceFrom: type === 'depository' ? date : null,
        merchantId: await findOrAddMerchant(home.scope, name, `merchant ${count++}`),
        categoryId: home.categoryId(category),
      };
      await addTransactions(home.scope, [{ ...row, ...more }], 'refresh');
      return id;
    },
    /** What the budget says of each month since March: contributed, and still to come. */
    async readBudget(endMonth = '2026-03-31') {
      const { savingsGoal } = await home.graphql<{
        savingsGoal: { monthlyBudgetAmounts: { totalActualAmount: number; totalRemainingAmount: number }[] };
      }>(
        `query ($id: ID!, $endMonth: Date!) { savingsGoal(id: $id) {
          monthlyBudgetAmounts(startMonth: "2026-03-01", endMonth: $endMonth) { totalActualAmount totalRemainingAmount }
        } }`,
        { id: goalId, endMonth },
      );
      return savingsGoal.monthlyBudgetAmounts.map((month) => [month.totalActualAmount, month.totalRemainingAmount]);
    },
    read: async () => (await home.read()).goal(goalId),
  };
}

test('of a cash account that is a goal’s, all that people put in or take out counts in the budget, but no interest', async () => {
  const home = await createWholeHome('depository');
  home.setClock('2026-03-20T12:00:00Z');
  await home.tell('Transfer from checking', 400, '2026-03-19', 'transfer');
  const interest = await home.tell('Interest', 17, '2026-03-20', 'interest');
  expect(await home.readBudget()).toEqual([[400, 0]]);
  // Also where people sort interest in their own way.
  await home.mutate(
    'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { errors { message } } }',
    { input: { id: interest, category: home.categoryId('other_income') } },
  );
  expect(await home.readBudget()).toEqual([[400, 0]]);

  // A repair isn't expected to come back, and what is typed in as a balance counts as well.
  await home.tell('Roofer', -3000, '2026-03-20', 'home_improvement');
  expect(await home.readBudget()).toEqual([[-2600, 0]]);
  expect(await home.read()).toMatchObject({ currentBalance: 5417, forecastedCompletionDate: '2027-08-31' });
  home.setClock('2026-04-02T12:00:00Z');
  await home.setBalance(5517);
  const budget = [
    [-2600, 0],
    [100, 300],
  ];
  expect(await home.readBudget('2026-04-30')).toEqual(budget);

  // What was found out stays when old balances are cleared away.
  await home.scope.db.updateTable('account').set({ isManual: false }).where('id', '=', home.wholeId).execute();
  const beforeDate = '2026-04-01';
  const expectedAffectedSnapshotsCount = await countOldSnapshots(home.scope, beforeDate);
  await deleteOldSnapshots(home.scope, { beforeDate, expectedAffectedSnapshotsCount });
  expect(await home.readBudget('2026-04-30')).toEqual(budget);
});

test.each([
  // prices count, contributed, still to come
  [false, 200, 0],
  [true, 125, 0],
])(
  'of investments only what people put in or take out counts, and prices if wanted (%s)',
  async (isIncluded, ...budget) => {
    const home = await createWholeHome('brokerage', isIncluded);
    home.setClock('2026-03-21T12:00:00Z');
    await home.tell('Deposit', 400, '2026-03-19', 'transfer');
    await home.tell('Buy VTI', -400, '2026-03-19', 'transfer', { isTrade: true });
    await home.tell('Dividend', 25, '2026-03-20', 'interest');
    await home.tell('Advisory fee', -5, '2026-03-20', 'fees');
    await home.tell('Withdrawal', -200, '2026-03-21', 'transfer');
    await home.setBalance(8125);
    expect(await home.readBudget()).toEqual([budget]);
    expect(await home.read()).toMatchObject({ currentBalance: 8125 });

    // What was found out stays when old transactions are cleared away.
    home.setClock('2026-04-02T12:00:00Z');
    const old = await home.scope.db
      .selectFrom('transaction')
      .select('id')
      .where('accountId', '=', home.wholeId)
      .execute();
    await removeTransactions(
      home.scope,
      old.map(({ id }) => id),
      'historyDeletion',
    );
    await home.setBalance(8200);
    expect((await home.readBudget())[0]).toEqual(budget);
  },
);

test('the months of an earlier release are put right, once', async () => {
  const home = await createWholeHome('depository');
  const { db } = home.scope;
  home.setClock('2026-03-20T12:00:00Z');
  await home.tell('Transfer from checking', 400, '2026-03-20', 'transfer');
  await home.tell('Interest', 17, '2026-03-20', 'interest');
  const before = await home.readBudget();
  // There, one adjustment had all, and counted nowhere.
  await db.deleteFrom('savingsGoalEvent').where('type', '=', 'price_change').execute();
  await db
    .updateTable('savingsGoalEvent')
    .set({ cents: 417_00, includeInBudget: false })
    .where('type', '=', 'rebalance')
    .execute();
  expect(await home.readBudget()).toEqual([[0, 400]]);

  home.setClock('2026-04-03T12:00:00Z');
  await home.tell('Transfer from checking', 100, '2026-04-03', 'transfer');
  expect(await home.readBudget('2026-04-30')).toEqual([...before, [100, 300]]);
  const readEvents = () => db.selectFrom('savingsGoalEvent').selectAll().orderBy('id').execute();
  const events = await readEvents();
  await settle(home.scope);
  expect(await readEvents()).toEqual(events);
});

test('a linked transaction that is booked days later is one contribution, and a purchase by card none', async () => {
  const home = await createWholeHome('depository');
  home.setClock('2026-03-24T12:00:00Z');
  const deposit = await home.tell('Transfer', 100, '2026-03-19', 'transfer', { inBalanceFrom: '2026-03-23' });
  const pending = await home.tell('Roofer', -50, '2026-03-24', 'home_improvement', { pending: true });
  const charged = await home.add('Boatyard', -120, 'shopping', { accountId: home.accountId('credit_card') });
  for (const transactionId of [deposit, pending, charged]) {
    const input = { transactionId, goalId: home.goalId, accountId: home.wholeId };
    expect(await home.change('linkTransactionToGoal', 'LinkTransactionToGoalInput', input)).toBeNull();
  }
  expect(await home.readBudget()).toEqual([[100, 300]]);

  // Nor is the transfer that covers it later a withdrawal.
  home.setClock('2026-03-27T12:00:00Z');
  const reconciliationTransactionId = await home.tell('To the card', -120, '2026-03-26', 'transfer');
  const { externalGoalSpendingEvents: waiting } = await home.graphql<{ externalGoalSpendingEvents: { id: string }[] }>(
    'query ($id: ID!) { externalGoalSpendingEvents(accountId: $id) { id } }',
    { id: home.wholeId },
  );
  const covering = { spendingEventIds: waiting.map(({ id }) => id), reconciliationTransactionId };
  expect(await home.change('reconcileExternalSpending', 'ReconcileExternalSpendingInput', covering)).toBeNull();
  expect(await home.readBudget()).toEqual([[100, 300]]);
});
