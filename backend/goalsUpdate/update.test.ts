import { createGoalsHome } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

interface Result {
  errors: { message: string } | null;
  goals?: { id: string }[];
}

const DELETE =
  'mutation ($input: DeleteTransactionMutationInput!) { deleteTransaction(input: $input) { errors { message } } }';

const SAVINGS = { merchantNameCriteria: [{ operator: 'contains', value: 'saving' }] };

/** A household whose earlier goals, a trip and a car, have $700 and $100 in the pot. */
async function createEarlierHome() {
  const home = await createGoalsHome(server);
  const { db } = home.scope;
  await db.insertInto('goalsUpdate').values({ status: null, errorMessage: null, completedAt: null }).execute();
  const run = async (field: string, fields = 'errors { message }') =>
    (await home.graphql<{ result: Result }>(`mutation { result: ${field} { ${fields} } }`)).result;
  const { goals = [] } = await run(
    'createGoals(input: { goals: [{ name: "Trip", objective: "vacation" }, { name: "Car", objective: "car" }] })',
    'errors { message } goals { id }',
  );
  const [tripId = '', carId = ''] = goals.map(({ id }) => id);
  const setShare = (goalId: string, amount: number, field = 'update') => {
    const name = `${field}GoalAccountAllocation`;
    return home.change(name, `${name[0]?.toUpperCase()}${name.slice(1)}Input`, {
      goalId,
      accountId: home.potId,
      amount,
    });
  };
  await setShare(tripId, 700, 'create');
  await setShare(carId, 100, 'create');

  return {
    ...home,
    tripId,
    carId,
    run,
    setShare,
    async save(amount: number, earlierGoalId: string) {
      const id = await home.add('Saving', amount, 'transfer', { accountId: home.potId });
      await db.updateTable('transaction').set({ earlierGoalId }).where('id', '=', id).execute();
      return id;
    },
    async startUpdate() {
      expect((await run('dispatchSavingsGoalMigration')).errors).toBeNull();
      await server.runJobs();
    },
    completeUpdate: async () => (await run('completeSavingsGoalsMigration')).errors?.message,
    readNewGoals: async () =>
      (
        await home.graphql<{ savingsGoals: { name: string; currentBalance: number; balanceThisMonth: number }[] }>(
          '{ savingsGoals { name currentBalance balanceThisMonth } }',
        )
      ).savingsGoals,
  };
}

test('what changes in the earlier goals before the update is completed comes along', async () => {
  const home = await createEarlierHome();
  const { tripId, carId } = home;
  const [deletedId, movedId] = [await home.save(300, tripId), await home.save(50, tripId)];
  await home.startUpdate();

  await home.setShare(tripId, 900);
  await home.mutate(DELETE, { input: { id: deletedId } });
  const input = { id: movedId, goalId: carId };
  await home.mutate(
    'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { errors { message } } }',
    { input },
  );
  await home.run(
    `updateGoalPriorities(input: { goals: [{ id: "${carId}", priority: 1 }, { id: "${tripId}", priority: 2 }] })`,
  );
  expect(await home.completeUpdate()).toBeUndefined();
  expect(await home.readNewGoals()).toEqual([
    { name: 'Car', currentBalance: 100, balanceThisMonth: 50 },
    { name: 'Trip', currentBalance: 900, balanceThisMonth: 0 },
  ]);
  expect((await home.read()).account(home.potId)).toMatchObject({ availableBalanceForGoalsUnmemoized: 4000 });
});

test.each(['archiveGoal', 'markGoalComplete', 'deleteGoalV2'])(
  'a goal that ends before the update does has no new one: %s',
  async (field) => {
    const home = await createEarlierHome();
    await home.startUpdate();
    expect((await home.run(`${field}(input: { id: "${home.tripId}" })`)).errors).toBeNull();
    expect(await home.completeUpdate()).toBeUndefined();
    expect(await home.readNewGoals()).toEqual([{ name: 'Car', currentBalance: 100, balanceThisMonth: 0 }]);
  },
);

test('rules stop linking to a goal that isn’t carried over', async () => {
  const home = await createEarlierHome();
  for (const others of [{}, { setHideFromReportsAction: true }]) {
    const input = { ...SAVINGS, ...others, linkGoalAction: home.tripId, applyToExistingTransactions: false };
    expect(await home.change('createTransactionRuleV2', 'CreateTransactionRuleInput', input)).toBeNull();
  }
  await home.run(`markGoalComplete(input: { id: "${home.tripId}" })`);
  await home.startUpdate();
  expect(await home.completeUpdate()).toBeUndefined();
  const rules = await home.scope.db.selectFrom('rule').select('definition').execute();
  expect(rules).toEqual([{ definition: { ...SAVINGS, setHideFromReportsAction: true } }]);
});

test('once its earlier goals are all deleted, a household has savings goals', async () => {
  const home = await createEarlierHome();
  for (const id of [home.tripId, home.carId]) await home.run(`deleteGoalV2(input: { id: "${id}" })`);
  const input = { id: await home.addGoal(), accountId: home.potId, amount: 100, date: '2026-03-18' };
  expect(await home.change('createSavingsGoalContribution', 'CreateSavingsGoalContributionInput', input)).toBeNull();
  expect((await home.read()).account(home.potId)).toMatchObject({ availableBalanceForGoalsUnmemoized: 4900 });
});
