/*
 * Exercises how transactions get tied to savings goals and let go again, mostly through the test
 * server's GraphQL API and in places by calling the linking and removal functions directly. Each
 * test builds its own home, whose goal starts at 600. It then links, edits, splits or deletes
 * transactions and reads the goal or account again after a step, so the steps within a test depend
 * on their order and the expected balances are running totals. Amounts are in dollars here and
 * negative for money that leaves an account.
 */
import { newId } from '../frame/ids.ts';
import { createGoalsHome, type Goal } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { removeTransactions } from '../transactions/writes.ts';
import { linkTransactions } from './transactionLinks.ts';

const server = setUpTestServer();

/**
 * The expected count is a constant 10, while the tests send three, four or eight ids, so nothing
 * here relies on it matching the selection.
 */
const BULK = `mutation ($ids: [ID!]!, $updates: TransactionUpdateParams!) {
  bulkUpdateTransactions(
    allSelected: false, selectedTransactionIds: $ids, expectedAffectedTransactionCount: 10, updates: $updates
  ) { errors { message } }
}`;

/**
 * The event comes back as null for a transaction that has none, which is why its type in `eventOf`
 * allows null.
 */
const EVENT = `query ($id: UUID!) { getTransaction(id: $id) {
  savingsGoalEvent { type amount date goal { id } account { id } }
} }`;

/** A goal with $500 in the pot and $100 in the checking account. */
async function createSavingHome() {
  const home = await createGoalsHome(server);
  const [goalId, checkingId] = [await home.addGoal(), home.accountId('checking')];
  for (const [accountId, amount] of [
    [home.potId, 500],
    [checkingId, 100],
  ]) {
    // Contributions are made without a transaction, so later tests can remove transactions without
    // touching this starting balance of 600.
    const input = { id: goalId, accountId, amount, date: '2026-03-01' };
    await home.change('createSavingsGoalContribution', 'CreateSavingsGoalContributionInput', input);
  }
  return {
    ...home,
    goalId,
    checkingId,
    cardId: home.accountId('credit_card'),
    // Reads anew on each call, so a test can compare the balance before and after a step.
    goal: async () => (await home.read()).goal(goalId),
    async eventOf(id: string) {
      const { getTransaction } = await home.graphql<{ getTransaction: { savingsGoalEvent: object | null } }>(EVENT, {
        id,
      });
      return getTransaction.savingsGoalEvent;
    },
    // Gives null on success and the refusal's message otherwise, so tests can match on either
    // without catching anything.
    link: (transactionId: string) =>
      home.change('linkTransactionToGoal', 'LinkTransactionToGoalInput', { transactionId, goalId }),
    update: (id: string, changes: object) =>
      home.mutate(
        'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { errors { message } } }',
        {
          input: { id, ...changes },
        },
      ),
  };
}

// Four purchases cover the cases: paid where the goal has money, paid by card, a refund, and one
// paid from a mortgage account. Only the first two can be linked, and of these the card purchase
// counts as external.
test('a selection is linked as far as it can be, each purchase to where the money for it lies', async () => {
  const home = await createSavingHome();
  const { goalId, potId, checkingId, cardId } = home;
  const [paid, charged, refund, loan] = [
    await home.add('Paid', -10, 'shopping'),
    await home.add('Charged', -20, 'shopping', { accountId: cardId }),
    await home.add('Refund', 5, 'shopping'),
    await home.add('Loan', -30, 'shopping', { accountId: home.accountId('mortgage') }),
  ];
  const ids = [paid, charged, refund, loan];
  const selection = { allSelected: false, savingsGoalId: goalId, selectedTransactionIds: ids };
  expect(await home.graphql('Common_TransactionEligibilityForSavingsGoalLinking', selection)).toEqual({
    transactionEligibilityForSavingsGoalLinking: { totalCount: 4, eligibleCount: 2, externalSpendCount: 1 },
  });

  // The reconciliation account matters for the card purchase alone: the purchase from checking
  // stays with checking although the pot is named here.
  await home.mutate(BULK, { ids, updates: { savingsGoalId: goalId, savingsGoalReconciliationAccountId: potId } });
  expect(await home.list({ savingsGoals: [goalId] })).toHaveLength(2);
  expect(await home.eventOf(paid)).toMatchObject({ type: 'spending', amount: -10, account: { id: checkingId } });
  expect(await home.eventOf(charged)).toMatchObject({ account: { id: potId } });
  // The pot owes the card the 20 that it paid for the goal. The 10 paid from checking isn't part
  // of this.
  expect((await home.read()).account(potId)).toMatchObject({ balanceNeedingReconciliation: 20 });

  // Null unlinks the whole selection, including the two that were never linked, and the goal is
  // back at 500 + 100.
  await home.mutate(BULK, { ids, updates: { savingsGoalId: null } });
  expect(await home.goal()).toMatchObject({ currentBalance: 600 });
});

test('a transfer takes nothing from a goal that has no money in the account that it leaves', async () => {
  const home = await createSavingHome();
  const { potId } = home;
  // A fresh goal is needed, as the one of the home already has 100 in checking and could give
  // something to the transfer.
  const goalId = await home.addGoal();
  const tie = (transactionId: string) =>
    home.change('linkTransactionToGoal', 'LinkTransactionToGoalInput', { transactionId, goalId });
  const balance = async () => (await home.read()).goal(goalId)?.currentBalance;
  const out = await home.add('Transfer to Sav 0123', -400, 'transfer');
  const into = await home.add('Transfer from Chk', 400, 'transfer', { accountId: potId });
  // Linked alone, the leaving half is refused, since this goal holds nothing in checking.
  expect(await tie(out)).toMatch('other half');

  // In a selection, what one of its transactions brings counts as being there.
  const back = await home.add('Transfer to Chk', -100, 'transfer', { accountId: potId });
  // Eligible are the 400 that arrive in the pot and the 100 that leave it again, which gives 300.
  // The half that leaves checking stays unlinked even here, because the arrival is in another
  // account.
  const ids = [out, into, back];
  const selection = { allSelected: false, savingsGoalId: goalId, selectedTransactionIds: ids };
  expect(await home.graphql('Common_TransactionEligibilityForSavingsGoalLinking', selection)).toMatchObject({
    transactionEligibilityForSavingsGoalLinking: { eligibleCount: 2 },
  });
  await home.mutate(BULK, { ids, updates: { savingsGoalId: goalId } });
  expect(await balance()).toBe(300);

  // A rule that meets only the half that leaves does nothing, and says so beforehand.
  const rule = {
    merchantNameCriteria: [{ operator: 'contains', value: 'transfer to sav' }],
    linkSavingsGoalAction: goalId,
  };
  const { transactionRulePreview } = await home.graphql<{ transactionRulePreview: { totalCount: number } }>(
    'query ($input: TransactionRulePreviewInput!) { transactionRulePreview(input: $input) { totalCount } }',
    { input: rule },
  );
  expect(transactionRulePreview.totalCount).toBe(0);
  // The rule is stored directly in the table, and only then does a matching transaction come in,
  // so that the rule is there to meet it.
  await home.scope.db
    .insertInto('rule')
    .values({ id: newId(), position: 0, definition: JSON.stringify(rule) })
    .execute();
  await home.bring('Transfer to Sav 0456', -400, '2026-03-18', { category: 'transfer' });
  expect(await balance()).toBe(300);
});

test('transfers of both accounts, all chosen at once, take only what was there on their days', async () => {
  const home = await createSavingHome();
  const { potId } = home;
  const goalId = await home.addGoal();
  const moves = [
    ['2026-01-05', 400],
    ['2026-02-05', 400],
    // Back to checking, from where the next transfer takes it again.
    ['2026-02-20', -100],
    ['2026-03-05', 400],
  ] as const;
  // Each move adds its checking half first and its pot half second. For the negative move the
  // signs flip: checking gains 100 and the pot loses it.
  const ids: string[] = [];
  for (const [date, amount] of moves) {
    ids.push(await home.add('Transfer', -amount, 'transfer', { date }));
    ids.push(await home.add('Transfer', amount, 'transfer', { date, accountId: potId }));
  }
  await home.mutate(BULK, { ids, updates: { savingsGoalId: goalId } });
  // The first two transfers bring 400 each, as their leaving halves find nothing in checking. The
  // halves of the later two cancel out, the last because 100 lies in checking by then. Leaving out
  // that last half too would give 1100.
  expect((await home.read()).goal(goalId)?.currentBalance).toBe(800);
});

test('an event follows its transaction, and outlives only a clean-up', async () => {
  const home = await createSavingHome();
  const id = await home.add('Deposit', 40, 'transfer');
  expect(await home.link(id)).toBeNull();
  expect(await home.eventOf(id)).toMatchObject({ type: 'contribution', amount: 40 });
  // The type follows the sign and the category: a transfer that turns negative becomes a
  // withdrawal, and with a shopping category it becomes spending.
  await home.update(id, { amount: -25, date: '2026-03-02' });
  expect(await home.eventOf(id)).toMatchObject({ type: 'withdrawal', amount: -25, date: '2026-03-02' });
  await home.update(id, { category: home.categoryId('shopping') });
  expect(await home.eventOf(id)).toMatchObject({ type: 'spending', amount: -25 });
  // 600 - 25 = 575, while the net contribution stays at 600 because spending doesn't reduce it.
  expect(await home.goal()).toMatchObject({ currentBalance: 575, netContribution: 600 });

  // With this reason the event stays and keeps its effect on the balance. Below, the same call
  // without a reason takes the event along, and the 75 return to the goal.
  await removeTransactions(home.scope, [id], 'historyDeletion');
  expect(await home.goal()).toMatchObject({ currentBalance: 575 });
  const other = await home.add('Boots', -75, 'shopping');
  await home.link(other);
  expect(await home.goal()).toMatchObject({ currentBalance: 500 });
  await removeTransactions(home.scope, [other]);
  expect(await home.goal()).toMatchObject({ currentBalance: 575 });
});

test('of a split only the parts count, until it is undone', async () => {
  const home = await createSavingHome();
  const { goalId } = home;
  const id = await home.add('Market', -60, 'shopping');
  await home.link(id);
  const split = (splitData: object[]) =>
    home.mutate(
      'mutation ($input: UpdateTransactionSplitMutationInput!) { updateTransactionSplit(input: $input) { errors { message } } }',
      {
        input: { transactionId: id, splitData },
      },
    );
  // Only the part of 45 names the goal, so 600 - 45 = 555. An empty list then undoes the split,
  // and the whole 60 count again.
  expect(await split([{ amount: -45, savingsGoalId: goalId }, { amount: -15 }])).toMatchObject({ errors: null });
  expect(await home.goal()).toMatchObject({ currentBalance: 555 });
  await split([]);
  expect(await home.goal()).toMatchObject({ currentBalance: 540 });

  // The parts of what belongs to an archived goal may stay with it; nothing else may join them.
  await home.change('archiveSavingsGoal', 'ArchiveSavingsGoalInput', { id: goalId });
  expect(await split([{ amount: -45, savingsGoalId: goalId }, { amount: -15 }])).toMatchObject({ errors: null });
  expect(await home.link(await home.add('Market', -60, 'shopping'))).toMatch('archived');
});

test('what was spent from an account that is gone still has its name, and can be taken back', async () => {
  const home = await createSavingHome();
  const { potId, cardId, goalId } = home;
  const charged = await home.add('Boatyard', -20, 'shopping', { accountId: cardId });
  // Queries again each time it is called, and finds the one spending event of this goal whether or
  // not its transaction still exists.
  const event = async () => {
    const { savingsGoal } = await home.graphql<{ savingsGoal: { goalEvents: { id: string; type: string }[] } }>(
      'query ($id: ID!) { savingsGoal(id: $id) { goalEvents { id type merchantName canDelete transaction { id } } } }',
      { id: goalId },
    );
    return savingsGoal.goalEvents.find(({ type }) => type === 'spending');
  };
  await linkTransactions(home.scope, [charged], { goalId, accountId: potId });
  expect(await event()).toMatchObject({ merchantName: 'Boatyard', canDelete: false, transaction: { id: charged } });

  await home.mutate('mutation ($id: UUID!) { deleteAccount(id: $id) { errors { message } } }', { id: cardId });
  // Once the transaction is gone with the card's account, the event can be deleted by itself. The
  // pot's debt of 20 remains until that happens.
  expect(await event()).toMatchObject({ merchantName: 'Boatyard', canDelete: true, transaction: null });
  expect((await home.read()).account(potId)).toMatchObject({ balanceNeedingReconciliation: 20 });
  const input = { eventId: (await event())?.id };
  expect(await home.change('deleteGoalEvent', 'DeleteGoalEventInput', input)).toBeNull();
  expect((await home.read()).account(potId)).toMatchObject({ balanceNeedingReconciliation: 0 });
  expect(await home.goal()).toMatchObject({ currentBalance: 600 });
});

test('a deleted account gives back what it held, and a card is never left to hold anything', async () => {
  const home = await createSavingHome();
  const { potId, cardId, checkingId } = home;
  const charged = await home.add('Charged', -20, 'shopping', { accountId: cardId });
  // The card is named as the holder, yet the event lands on the pot.
  await linkTransactions(home.scope, [charged], { goalId: home.goalId, accountId: cardId });
  expect(await home.eventOf(charged)).toMatchObject({ account: { id: potId } });

  await home.mutate('mutation ($id: UUID!) { deleteAccount(id: $id) { errors { message } } }', { id: potId });
  // The pot held 500 - 20 = 480 for the goal, and all of it goes with the account, leaving the 100
  // in checking.
  expect(await home.goal()).toMatchObject({ currentBalance: 100 });
  // What is edited later is settled there too.
  await home.update(charged, { amount: -30 });
  expect(await home.goal()).toMatchObject({ currentBalance: 100 });
  expect((await home.read()).account(checkingId)).toMatchObject({ goalAllocatedAmount: 100 });
  // What was moved there can't be moved back.
  const { savingsGoal } = await home.graphql<{ savingsGoal: Pick<Goal, 'goalEvents'> }>(
    'query ($id: ID!) { savingsGoal(id: $id) { goalEvents { canDelete account { id } } } }',
    { id: home.goalId },
  );
  // Both checks are needed: the first proves that events of the deleted pot are still listed, the
  // second that none of them can be deleted. The query asks for just these two fields because the
  // comparison covers the whole object.
  expect(savingsGoal.goalEvents).toContainEqual({ canDelete: false, account: { id: potId } });
  expect(savingsGoal.goalEvents).not.toContainEqual({ canDelete: true, account: { id: potId } });

  const poor = await home.addGoal();
  const other = await home.add('Charged', -5, 'shopping', { accountId: cardId });
  // Called directly, the function throws instead of returning a message. This goal has no account
  // with money that the card purchase could be charged to.
  await expect(linkTransactions(home.scope, [other], { goalId: poor })).rejects.toThrow('no money yet');
});
