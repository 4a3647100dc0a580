import { createRandom } from '../frame/random.ts';
import { createGoalsHome, type GoalsHome } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const DAYS = 365;
/** `QUORVAN_YEARS=20 npm run jest -- backend/savingsGoals/year` lives through as many, and looks every day. */
const years = process.env.QUORVAN_YEARS;
const DAYS_BETWEEN_LOOKS = years ? 1 : 5;
const SEEDS = Array.from({ length: Number(years ?? 1) }, (_, index) => `year ${index}`);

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

const UPDATE =
  'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { errors { message } } }';
const DELETE =
  'mutation ($input: DeleteTransactionMutationInput!) { deleteTransaction(input: $input) { errors { message } } }';
const UPDATE_ACCOUNT =
  'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }';

test.each(SEEDS)(
  'through a year of spending, linking, archiving and restoring, what is available is there: %s',
  async (seed) => {
    const home = await createGoalsHome(server);
    const random = createRandom(seed);
    const goalIds = await updateGoals(home);
    goalIds.push(await home.addGoal({ isSinkingFund: true }));
    expect((await home.read()).goal(goalIds[0] ?? '')).toMatchObject({ currentBalance: 700 });
    const accountIds = [home.potId, home.accountId('checking'), home.accountId('cash')];
    const transactionIds: string[] = [];
    const accountId = () => random.pick(accountIds);
    const touched = new Set<string>();
    function goalId() {
      const id = random.pick(goalIds);
      touched.add(id);
      return id;
    }
    const today = () => home.scope.today();

    const move = (field: 'Contribution' | 'Withdrawal', input: object) =>
      home.change(`createSavingsGoal${field}`, `CreateSavingsGoal${field}Input`, { date: today(), ...input });
    const update = (input: object) =>
      home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId(), ...input });
    const pay = async (amount: number, category: 'shopping' | 'transfer', paidFrom: string) => {
      const more = { accountId: paidFrom, date: today(), shouldUpdateBalance: true };
      const transactionId = await home.add('Corner Shop', amount, category, more);
      transactionIds.push(transactionId);
      const link = { transactionId, goalId: goalId(), accountId: random.pick([null, ...accountIds]) };
      await home.change('linkTransactionToGoal', 'LinkTransactionToGoalInput', link);
    };
    /** Pays what waits in an account with one transfer, or a part of it. */
    async function cover() {
      const id = accountId();
      const { externalGoalSpendingEvents: waiting } = await home.graphql<{
        externalGoalSpendingEvents: { id: string }[];
      }>('query ($id: ID!) { externalGoalSpendingEvents(accountId: $id) { id } }', { id });
      const more = { accountId: id, date: today(), shouldUpdateBalance: true };
      const reconciliationTransactionId = await home.add('To the card', -random.int(1, 900), 'transfer', more);
      transactionIds.push(reconciliationTransactionId);
      const spendingEventIds = waiting.map((event) => event.id);
      await home.change('reconcileExternalSpending', 'ReconcileExternalSpendingInput', {
        spendingEventIds,
        reconciliationTransactionId,
      });
    }
    const steps = [
      () => move('Contribution', { id: goalId(), accountId: accountId(), amount: random.int(1, 900) }),
      () => move('Withdrawal', { id: goalId(), accountId: accountId(), amount: random.int(1, 300) }),
      () => pay(-random.int(1, 900), 'shopping', accountId()),
      () => pay(-random.int(1, 900), 'shopping', home.accountId('credit_card')),
      () => pay(random.int(-400, 400), 'transfer', accountId()),
      () => cover(),
      () => update({ accountIdsToLink: [accountId()] }),
      () => update({ accountIdsToUnlink: [accountId()], returnsLinkedMoney: random.chance(0.5) }),
      () => home.change('archiveSavingsGoal', 'ArchiveSavingsGoalInput', { id: goalId() }),
      () => home.change('unarchiveSavingsGoal', 'UnarchiveSavingsGoalInput', { id: goalId() }),
      () => home.mutate(UPDATE_ACCOUNT, { input: { id: accountId(), displayBalance: random.int(-100, 8000) } }),
      async () => {
        if (transactionIds.length === 0) return;
        goalIds.forEach((id) => touched.add(id));
        const input = { id: random.pick(transactionIds), amount: random.int(-900, 300) };
        await home.mutate(UPDATE, { input });
      },
      async () => {
        const id = transactionIds.shift();
        goalIds.forEach((id) => touched.add(id));
        if (id) await home.mutate(DELETE, { input: { id } });
      },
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

    /** What each goal has in each account that isn't linked, where only what is done to the goal itself changes it. */
    async function readShares() {
      const { goal, account } = await home.read();
      return goalIds.flatMap((id) =>
        (goal(id)?.allocationAmountsByAccount ?? [])
          .filter((share) => !account(share.account.id)?.linkedGoal)
          .map((share) => ({ key: `${id} in ${share.account.id}`, id, amount: share.totalAmount })),
      );
    }

    let before = await readShares();
    for (let day = 0; day < DAYS; day += DAYS_BETWEEN_LOOKS) {
      home.setClock(new Date(Date.UTC(2026, 2, 19 + day, 12)));
      touched.clear();
      if (random.chance(0.3 * DAYS_BETWEEN_LOOKS)) await random.pick(steps)();
      const after = await readShares();
      const untouched = after.filter(({ id, key }) => !touched.has(id) && before.some((share) => share.key === key));
      expect(before).toEqual(expect.arrayContaining(untouched));
      before = after;
      if (day % 30 === 0) await checkAvailable();
    }
  },
);
