import { createRandom } from '../frame/random.ts';
import { createGoalsHome, type GoalsHome } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const MONTHS = 12;
const STEPS_PER_MONTH = 6;

/** The goals of before: one has a part of the pot and links what comes in, the other has nothing yet. */
async function updateGoals(home: GoalsHome) {
  const { db } = home.scope;
  const run = async (field: string, fields = 'errors { message }') =>
    (
      await home.graphql<{ result: { errors: unknown; goals?: { id: string }[] } }>(
        `mutation { result: ${field} { ${fields} } }`,
      )
    ).result;
  await db.insertInto('goalsUpdate').values({ status: null, errorMessage: null, completedAt: null }).execute();
  const { goals = [] } = await run(
    'createGoals(input: { goals: [{ name: "Trip", objective: "vacation" }, { name: "Car", objective: "car" }] })',
    'errors { message } goals { id }',
  );
  const goalId = goals[0]?.id;
  await home.change('createGoalAccountAllocation', 'CreateGoalAccountAllocationInput', {
    goalId,
    accountId: home.potId,
    amount: 700,
  });
  for (const [amount, category] of [
    [300, 'transfer'],
    [-40, 'shopping'],
  ] as const) {
    const id = await home.add('Saving', amount, category, { accountId: home.potId });
    await db.updateTable('transaction').set({ earlierGoalId: goalId }).where('id', '=', id).execute();
  }
  await run('dispatchSavingsGoalMigration');
  await server.runJobs();
  expect((await run('completeSavingsGoalsMigration')).errors).toBeNull();
  const { savingsGoals } = await home.graphql<{ savingsGoals: { id: string }[] }>('{ savingsGoals { id } }');
  return savingsGoals.map(({ id }) => id);
}

test('through a year of spending, linking, archiving and restoring, what is available is there', async () => {
  const home = await createGoalsHome(server);
  const random = createRandom('a year');
  const goalIds = await updateGoals(home);
  goalIds.push(await home.addGoal({ isSinkingFund: true }));
  expect((await home.read()).goal(goalIds[0] ?? '')).toMatchObject({ currentBalance: 700 });
  const accountIds = [home.potId, home.accountId('checking'), home.accountId('cash')];
  const [goalId, accountId] = [() => random.pick(goalIds), () => random.pick(accountIds)];
  const today = () => home.scope.today();

  const move = (field: 'Contribution' | 'Withdrawal', input: object) =>
    home.change(`createSavingsGoal${field}`, `CreateSavingsGoal${field}Input`, { date: today(), ...input });
  const pay = async (amount: number, category: 'shopping' | 'transfer', paidFrom: string) => {
    const more = { accountId: paidFrom, date: today(), shouldUpdateBalance: true };
    const transactionId = await home.add('Corner Shop', amount, category, more);
    const link = { transactionId, goalId: goalId(), accountId: random.pick([null, ...accountIds]) };
    await home.change('linkTransactionToGoal', 'LinkTransactionToGoalInput', link);
  };
  const steps = [
    () => move('Contribution', { id: goalId(), accountId: accountId(), amount: random.int(1, 900) }),
    () => move('Withdrawal', { id: goalId(), accountId: accountId(), amount: random.int(1, 300) }),
    () => pay(-random.int(1, 900), 'shopping', accountId()),
    () => pay(-random.int(1, 900), 'shopping', home.accountId('credit_card')),
    () => pay(random.int(-400, 400), 'transfer', accountId()),
    () => home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId(), accountIdsToLink: [accountId()] }),
    () =>
      home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId(), accountIdsToUnlink: [accountId()] }),
    () => home.change('archiveSavingsGoal', 'ArchiveSavingsGoalInput', { id: goalId() }),
    () => home.change('unarchiveSavingsGoal', 'UnarchiveSavingsGoalInput', { id: goalId() }),
  ];

  /** Moves what an account has available to a goal and back, and tries a cent more. */
  async function checkAvailable() {
    const id = await home.addGoal();
    for (const account of accountIds) {
      const available = (await home.read()).account(account)?.availableBalanceForGoalsUnmemoized ?? 0;
      const input = { id, accountId: account };
      expect(await move('Contribution', { ...input, amount: Math.max(0, available) + 0.01 })).toMatch('more than');
      if (available <= 0) continue;
      expect(await move('Contribution', { ...input, amount: available })).toBeNull();
      expect((await home.read()).account(account)).toMatchObject({ availableBalanceForGoalsUnmemoized: 0 });
      expect(await move('Withdrawal', { ...input, amount: available })).toBeNull();
    }
    await home.change('deleteSavingsGoal', 'DeleteSavingsGoalInput', { id });
  }

  for (let month = 0; month < MONTHS; month++) {
    home.setClock(new Date(Date.UTC(2026, 3 + month, 10, 12)));
    for (let step = 0; step < STEPS_PER_MONTH; step++) {
      await random.pick(steps)();
      await home.read();
    }
    await checkAvailable();
  }
});
