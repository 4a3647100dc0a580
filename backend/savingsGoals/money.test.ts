/*
 * Drives the goal mutations through a test server and checks what goals and accounts report
 * afterwards. Each test sets up its own home, whose pot account starts with 5000, and then works
 * through one sequence of changes in which later figures build on earlier ones. The figures follow
 * one sum: what is available for goals is the pot's balance less what goals hold in it and less
 * what it still owes for their purchases made elsewhere.
 */
import { createGoalsHome, type GoalsHome } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();
const DAY = '2026-03-18';

/**
 * Resolves to null when the change went through and to the text of the refusal otherwise. Fields
 * in `more` are spread last, so they can replace the account or the date.
 */
const contribute = (home: GoalsHome, id: string, amount: number, more: object = {}) =>
  home.change('createSavingsGoalContribution', 'CreateSavingsGoalContributionInput', {
    id,
    accountId: home.potId,
    amount,
    date: DAY,
    ...more,
  });

const withdraw = (home: GoalsHome, id: string, amount: number, more: object = {}) =>
  home.change('createSavingsGoalWithdrawal', 'CreateSavingsGoalWithdrawalInput', {
    id,
    accountId: home.potId,
    amount,
    date: DAY,
    ...more,
  });

/**
 * `accountId` names the account that pays for the goal's purchase when the transaction itself is
 * on another one, such as a card.
 */
const link = (home: GoalsHome, transactionId: string, goalId: string | null, accountId?: string) =>
  home.change('linkTransactionToGoal', 'LinkTransactionToGoalInput', { transactionId, goalId, accountId });

test('money goes from an account into a goal, is spent, covered, released and taken up again', async () => {
  const home = await createGoalsHome(server);
  const { potId, read } = home;
  const goalId = await home.addGoal({ targetAmount: 1000, targetDate: '2026-12-05' });
  // Both helpers read everything afresh at each call, so every expectation sees the state after
  // the latest change.
  const goal = async () => (await read()).goal(goalId);
  const pot = async () => (await read()).account(potId);

  expect(await contribute(home, goalId, 800.1)).toBeNull();
  expect(await withdraw(home, goalId, 300.1)).toBeNull();
  expect(await goal()).toMatchObject({
    currentBalance: 500,
    netContribution: 500,
    progress: 0.5,
    balanceThisMonth: 500,
  });
  // The 4500 is the pot's 5000 less the 500 the goal holds. The first contribution has also made
  // the pot a goal account without a separate request.
  expect(await pot()).toMatchObject({ availableBalanceForGoalsUnmemoized: 4500, includeInGoalContributions: true });

  // A purchase with the card: the pot owes it until a transfer covers it.
  const purchase = await home.add('Boatyard', -120, 'shopping', { accountId: home.accountId('credit_card') });
  expect(await link(home, purchase, goalId, potId)).toBeNull();
  // Spending lowers the balance, 500 - 120 = 380, but not the net contribution, which counts only
  // what was put in and taken out.
  expect(await goal()).toMatchObject({ currentBalance: 380, netContribution: 500 });
  // Availability stays at 4500: the goal holds 120 less, but the pot owes 120 more, and 5000 - 380
  // - 120 is the same sum.
  expect(await pot()).toMatchObject({ balanceNeedingReconciliation: 120, availableBalanceForGoalsUnmemoized: 4500 });

  const move = { accountId: potId, shouldUpdateBalance: true };
  const transfer = await home.add('To the card', -100, 'transfer', move);
  // Until it is matched with the purchase, the transfer looks like any other money leaving the
  // pot: 4900 - 380 - 120 = 4400.
  expect(await pot()).toMatchObject({ displayBalance: 4900, availableBalanceForGoalsUnmemoized: 4400 });
  const { externalGoalSpendingEvents: waiting } = await home.graphql<{ externalGoalSpendingEvents: { id: string }[] }>(
    'query ($id: ID!) { externalGoalSpendingEvents(accountId: $id) { id } }',
    { id: potId },
  );
  const covering = { spendingEventIds: waiting.map(({ id }) => id), reconciliationTransactionId: transfer };
  const cover = () => home.change('reconcileExternalSpending', 'ReconcileExternalSpendingInput', covering);
  expect(await cover()).toBeNull();
  // The transfer covers 100 of the 120, which leaves 20 owed, and 4900 - 380 - 20 brings
  // availability back to 4500.
  expect(await pot()).toMatchObject({ balanceNeedingReconciliation: 20, availableBalanceForGoalsUnmemoized: 4500 });
  expect(await cover()).toMatch('already');
  // The two filters tell the sides apart: the transfer is found by its covering record, the
  // purchase by its goal.
  expect(await home.list({ hasGoalReconciliationRecord: true })).toMatchObject([{ id: transfer }]);
  expect(await home.list({ savingsGoals: [goalId] })).toMatchObject([{ id: purchase }]);

  // What was covered follows its transactions.
  await home.mutate(
    'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { errors { message } } }',
    {
      input: { id: purchase, amount: -90 },
    },
  );
  // The purchase is now 90 and the transfer still 100, so nothing is owed; the surplus of 10 does
  // not show as a negative amount.
  expect(await pot()).toMatchObject({ balanceNeedingReconciliation: 0 });
  await home.mutate(
    'mutation ($input: DeleteTransactionMutationInput!) { deleteTransaction(input: $input) { errors { message } } }',
    {
      input: { id: transfer },
    },
  );
  // Without the transfer the whole 90 is owed again, and its 100 is back in the pot.
  expect(await pot()).toMatchObject({ balanceNeedingReconciliation: 90, displayBalance: 5000 });

  await home.change('archiveSavingsGoal', 'ArchiveSavingsGoalInput', { id: goalId });
  expect(await goal()).toMatchObject({ status: 'archived', currentBalance: 0 });
  // Archiving frees the goal's 410 but not the debt for the purchase: 5000 - 90 = 4910.
  expect(await pot()).toMatchObject({ goalAllocatedAmount: 0, availableBalanceForGoalsUnmemoized: 4910 });
  expect(await contribute(home, goalId, 1)).toMatch('archived');
  await home.change('unarchiveSavingsGoal', 'UnarchiveSavingsGoalInput', { id: goalId });
  // Restoring takes up what was released, 500 - 90 = 410.
  expect(await pot()).toMatchObject({ goalAllocatedAmount: 410 });

  const off = { accountId: potId, includeInGoalContributions: false };
  // An account can't be taken out of the goal accounts while a goal holds money in it.
  // Deactivating it, below, releases that money instead of being refused.
  expect(await home.change('updateAccountIncludeInGoals', 'UpdateAccountIncludeInGoalsInput', off)).toMatch('holds');
  await home.mutate(
    'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }',
    {
      input: { id: potId, deactivatedAt: DAY },
    },
  );
  expect(await pot()).toMatchObject({ goalAllocatedAmount: 0, includeInGoalContributions: false });
  expect(await goal()).toMatchObject({ currentBalance: 0 });
  expect(await home.change('deleteSavingsGoal', 'DeleteSavingsGoalInput', { id: goalId })).toBeNull();
  expect((await read()).goal(goalId)).toBeUndefined();
});

test('a linked account gives its goal all it has, gains and loses', async () => {
  const home = await createGoalsHome(server);
  const { potId, read } = home;
  const [goalId, otherId] = [await home.addGoal(), await home.addGoal({ name: 'Car' })];
  const update = (input: object) =>
    home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId, ...input });

  await contribute(home, otherId, 50);
  expect((await read()).account(potId)).toMatchObject({ linkedGoalCandidate: { id: otherId } });
  // An account that holds another goal's money can't be linked, even for 50 out of 5000. Once that
  // is withdrawn, the same request succeeds.
  expect(await update({ accountIdsToLink: [potId] })).toMatch('Another goal');
  await withdraw(home, otherId, 50);
  expect(await update({ accountIdsToLink: [potId] })).toBeNull();
  expect((await read()).goal(goalId)).toMatchObject({ currentBalance: 5000 });
  // The link claims the whole balance, so not even 1 is left for another goal.
  expect(await contribute(home, otherId, 1)).toMatch('more than the account has');
  expect(await withdraw(home, goalId, 1)).toMatch('Unlink');

  // What was put in and what was earned on one day are told apart, so that only the first counts in the budget.
  home.setClock('2026-03-20T12:00:00Z');
  const move = { accountId: potId, shouldUpdateBalance: true };
  await home.add('Interest', 12.5, 'interest', { ...move, date: '2026-03-20' });
  const deposit = await home.add('Deposit', 100, 'transfer', { ...move, date: '2026-03-20' });
  // Contributions are left out, and sorting makes the comparison independent of the order in which
  // events are returned.
  const adjustments = async () =>
    (await read())
      .goal(goalId)
      ?.goalEvents.flatMap(({ type, amount }) => (type === 'contribution' ? [] : [[type, amount]]))
      .sort();
  expect(await adjustments()).toEqual([
    ['price_change', 12.5],
    ['rebalance', 100],
  ]);
  await link(home, deposit, goalId);
  // Linking the deposit to the goal makes it a contribution in place of the rebalance. If both
  // stayed, its 100 would count twice and the balance would be 5212.50.
  expect(await adjustments()).toEqual([['price_change', 12.5]]);
  // 5000 + 12.50 + 100 = 5112.50. Only the deposit counts in the budget, neither the opening 5000
  // nor the interest.
  expect((await read()).goal(goalId)).toMatchObject({ currentBalance: 5112.5, currentMonthActualBudgetAmount: 100 });

  // Unlinking gives back what the link brought in, if that is wanted, but not what was put there by other means.
  expect(await update({ accountIdsToUnlink: [potId], returnsLinkedMoney: true })).toBeNull();
  // The opening 5000 and the interest of 12.50 go back. The deposit stays, because it was linked
  // to the goal as a transaction of its own.
  expect((await read()).goal(goalId)).toMatchObject({ currentBalance: 100 });
  expect(await update({ accountIdsToLink: [potId] })).toBeNull();

  await home.change('archiveSavingsGoal', 'ArchiveSavingsGoalInput', { id: goalId });
  expect((await read()).account(potId)).toMatchObject({ linkedGoal: null, availableBalanceForGoalsUnmemoized: 5112.5 });
  await home.change('unarchiveSavingsGoal', 'UnarchiveSavingsGoalInput', { id: goalId });
  // Restoring the goal brings back the link too, so the account again has nothing available.
  const linked = { linkedGoal: { id: goalId }, availableBalanceForGoalsUnmemoized: 0 };
  expect((await read()).account(potId)).toMatchObject(linked);
});

test('a linked account follows its goal out of the archive, with what it has gained since', async () => {
  const home = await createGoalsHome(server);
  const { potId, read } = home;
  const [id, otherId] = [await home.addGoal(), await home.addGoal({ name: 'Car' })];
  const archive = () => home.change('archiveSavingsGoal', 'ArchiveSavingsGoalInput', { id });
  const unarchive = () => home.change('unarchiveSavingsGoal', 'UnarchiveSavingsGoalInput', { id });
  const setBalance = (displayBalance: number) =>
    home.mutate(
      'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }',
      { input: { id: potId, displayBalance } },
    );
  const update = (input: object) => home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id, ...input });
  await update({ accountIdsToLink: [potId] });

  await archive();
  home.setClock('2026-05-10T12:00:00Z');
  await setBalance(5300);
  home.setClock('2026-06-10T12:00:00Z');
  await unarchive();
  // The 300 gained in May, while the goal was archived, counts in June, the month of its return.
  expect((await read()).goal(id)).toMatchObject({ currentBalance: 5300, balanceThisMonth: 300 });
  // A further change of the balance shows that the link itself is working again, not just that the
  // money was put back once.
  await setBalance(5400);
  expect((await read()).goal(id)).toMatchObject({ currentBalance: 5400 });

  // The account is not linked again if another goal has put money aside in it meanwhile, here 50.
  await archive();
  await contribute(home, otherId, 50);
  await unarchive();
  expect((await read()).account(potId)).toMatchObject({ linkedGoal: null });

  await withdraw(home, otherId, 50);
  await update({ accountIdsToLink: [potId] });
  // The same holds if another goal has linked the account in the meantime: the newer link stays
  // when the first goal returns.
  await archive();
  expect(
    await home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: otherId, accountIdsToLink: [potId] }),
  ).toBeNull();
  await unarchive();
  expect((await read()).account(potId)).toMatchObject({ linkedGoal: { id: otherId } });
});

test('what a goal has overspent is nobody else’s money', async () => {
  const home = await createGoalsHome(server);
  const { potId, read } = home;
  const [goalId, otherId] = [await home.addGoal({ name: 'Gifts' }), await home.addGoal()];
  const linkPot = (id: string) =>
    home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id, accountIdsToLink: [potId] });
  await contribute(home, goalId, 100);
  const more = { accountId: potId, shouldUpdateBalance: true };
  await link(home, await home.add('Gift Shop', -500, 'shopping', more), goalId);
  expect((await read()).goal(goalId)).toMatchObject({ currentBalance: -400 });
  // The overspent 400 is not added to what is available. Subtracting a holding of -400 would give
  // 4900, more than the account has.
  expect((await read()).account(potId)).toMatchObject({
    displayBalance: 4500,
    availableBalanceForGoalsUnmemoized: 4500,
  });
  expect(await contribute(home, otherId, 4500.01)).toMatch('more than');

  // Nor does it keep another goal from having the whole account, but no more than that.
  expect(await linkPot(otherId)).toBeNull();
  // The single event matters as well: the match requires exactly one, so the link brings in 4500
  // at once with no correction after it.
  expect((await read()).goal(otherId)).toMatchObject({ currentBalance: 4500, goalEvents: [{ type: 'contribution' }] });
  // Unlinking without `returnsLinkedMoney` leaves the 4500 with the goal, so it has to be
  // withdrawn before the next link can be made.
  await home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: otherId, accountIdsToUnlink: [potId] });
  await withdraw(home, otherId, 4500);
  expect(await linkPot(goalId)).toBeNull();
  // The goal started at -400, so the link has to bring in 4900 for it to hold the account's 4500.
  expect((await read()).goal(goalId)).toMatchObject({ currentBalance: 4500 });
});

test('a goal that was added while others were put in order comes after them', async () => {
  const home = await createGoalsHome(server);
  const [boat, car, late] = [await home.addGoal(), await home.addGoal(), await home.addGoal()];
  // Written straight to the database to get the clash that a goal added meanwhile would cause:
  // `late` has priority 1, which the order below gives to `car`.
  await home.scope.db.updateTable('savingsGoal').set({ priority: 1 }).where('id', '=', late).execute();
  const goals = [
    { id: car, priority: 1 },
    { id: boat, priority: 2 },
  ];
  await home.change('updateSavingsGoalsPriorities', 'UpdateSavingsGoalsPrioritiesInput', { goals });
  const { savingsGoals } = await home.graphql<{ savingsGoals: object[] }>('{ savingsGoals { id priority } }');
  // The highest priority after ordering is 2, so the clashing goal moves to 3 and the requested
  // order stays as it was sent.
  expect(savingsGoals).toEqual([...goals, { id: late, priority: 3 }]);
});

test('a contribution that is sent twice moves its money once', async () => {
  const home = await createGoalsHome(server);
  const goalId = await home.addGoal();
  const twice = home.as({ idempotencyKey: 'one press' });
  const input = { id: goalId, accountId: home.potId, amount: 75, date: DAY };
  const answers = [1, 2].map(() => twice.graphql('Common_ContributeToSavingsGoal', { input }));
  // Both requests are under way together, so the second can't rely on the first having finished.
  // It must still get the same answer, and the balance must be 75, not 150.
  const [first, second] = await Promise.all(answers);
  expect(second).toEqual(first);
  expect((await home.read()).goal(goalId)).toMatchObject({ currentBalance: 75 });
});

test('what can not be done is refused in words and changes nothing', async () => {
  const home = await createGoalsHome(server);
  const stranger = await createGoalsHome(server);
  const { potId } = home;
  const goalId = await home.addGoal();
  await contribute(home, goalId, 100);
  // Taken after the contribution of 100, so the pot has 4900 available and the goal holds 100. The
  // amounts refused below exceed these by one cent.
  const before = await home.read();
  const card = home.accountId('credit_card');
  const salary = await home.add('Refund', 20, 'shopping');
  const payment = await home.add('Payment', 20, 'credit_card_payment', { accountId: card });
  const tooMuch = /more than/;

  // The calls start while this list is being built, not one by one in the loop, so none may depend
  // on another's outcome. The stranger gets a goal of its own for the link, so that what can't be
  // found there is the transaction.
  for (const [refusal, expected] of [
    [contribute(home, goalId, 0), /above zero/],
    [contribute(home, goalId, -5), /above zero/],
    [contribute(home, goalId, 4900.01), tooMuch],
    [contribute(home, goalId, 10, { date: '2026-03-20' }), /future/],
    [contribute(home, goalId, 10, { accountId: card }), /owed/],
    [contribute(home, goalId, 10, { accountId: stranger.potId }), /could not be found/],
    [contribute(stranger, goalId, 10), /could not be found/],
    [withdraw(home, goalId, 100.01), tooMuch],
    [link(home, salary, goalId), /Positive transactions/],
    [link(home, payment, goalId), /Credit card transactions/],
    [link(stranger, salary, await stranger.addGoal()), /could not be found/],
    [home.change('createSavingsGoals', 'CreateSavingsGoalsInput', { goals: [{ name: ' ', type: 'car' }] }), /required/],
    [home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId, name: '' }), /required/],
    [
      home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId, accountIdsToLink: [stranger.potId] }),
      /could not be found/,
    ],
    [
      home.change('setSavingsGoalBudgetAmount', 'SetSavingsGoalBudgetAmountInput', {
        savingsGoalId: goalId,
        accountId: stranger.potId,
        month: DAY,
        amount: 5,
      }),
      /could not be found/,
    ],
  ] as const) {
    expect(await refusal).toMatch(expected);
  }
  const after = await home.read();
  // The refusal texts alone would not show a change that was partly written, so the goal and the
  // pot are compared whole.
  expect([after.goal(goalId), after.account(potId)]).toEqual([before.goal(goalId), before.account(potId)]);
});
