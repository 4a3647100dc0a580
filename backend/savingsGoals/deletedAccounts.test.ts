import { createGoalsHome } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { linkBank } from '../testing/visitBank.ts';

const server = setUpTestServer();

const GOAL = `query ($id: ID!) { savingsGoal(id: $id) {
  currentBalance netContribution spendingTotal progress linkedAccounts { id }
  goalEvents { id type amount date account { id } }
  monthlyBudgetAmounts(startMonth: "2026-02-01", endMonth: "2026-03-01") { month totalPlannedAmount totalActualAmount }
} }`;
const SHARES = 'query ($id: UUID!) { account(id: $id) { goalShares { name amount } } }';
const DELETE = 'mutation ($id: UUID!) { deleteAccount(id: $id) { errors { message } } }';
const RESTORE = 'mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { errors { message } } }';
const DISCONNECT = 'mutation ($id: ID!) { deleteCredential(input: { credentialId: $id }) { errors { message } } }';

interface Goal {
  currentBalance: number;
  monthlyBudgetAmounts: object[];
}

/** In April: a goal with a plan, $500 in the pot since February, and $120 of it spent in March. */
async function createSpendingHome() {
  const home = await createGoalsHome(server);
  const { potId } = home;
  const goalId = await home.addGoal({ targetAmount: 1000 });
  const contribution = { id: goalId, accountId: potId, amount: 500, date: '2026-02-10' };
  await home.change('createSavingsGoalContribution', 'CreateSavingsGoalContributionInput', contribution);
  const plan = { savingsGoalId: goalId, accountId: potId, month: '2026-02-01', amount: 50, applyToFuture: true };
  await home.change('setSavingsGoalBudgetAmount', 'SetSavingsGoalBudgetAmountInput', plan);
  const transactionId = await home.add('Boatyard', -120, 'shopping', { accountId: potId });
  await home.change('linkTransactionToGoal', 'LinkTransactionToGoalInput', { transactionId, goalId });
  home.setClock('2026-04-18T12:00:00Z');
  return {
    ...home,
    goalId,
    readGoal: async () => (await home.graphql<{ savingsGoal: Goal }>(GOAL, { id: goalId })).savingsGoal,
  };
}

test.each([
  ['a share', 380],
  ['the whole balance', 5000],
])('a goal loses %s with a deleted account, but not its past, and has it back with the account', async (_, amount) => {
  const home = await createSpendingHome();
  const { potId: id, goalId } = home;
  if (amount === 5000) {
    await home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId, accountIdsToLink: [id] });
  }
  const before = await home.readGoal();
  expect(before).toMatchObject({ currentBalance: amount });
  expect(await home.graphql(SHARES, { id })).toEqual({ account: { goalShares: [{ name: 'Boat', amount }] } });

  await home.mutate(DELETE, { id });
  const { monthlyBudgetAmounts } = before;
  expect(await home.readGoal()).toMatchObject({ currentBalance: 0, linkedAccounts: [], monthlyBudgetAmounts });

  home.setClock('2026-05-18T12:00:00Z');
  await home.mutate(RESTORE, { id });
  expect(await home.readGoal()).toEqual(before);
  await home.read();
});

test('a goal keeps its past when an account goes for good with its connection', async () => {
  const home = await createSpendingHome();
  const { potId, goalId } = home;
  await home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId, accountIdsToLink: [potId] });
  await linkBank(home, ['savings']);
  const { db } = home.scope;
  const { id } = await db.selectFrom('credential').select('id').executeTakeFirstOrThrow();
  await db.updateTable('account').set({ credentialId: id }).where('id', '=', potId).execute();
  const { monthlyBudgetAmounts } = await home.readGoal();

  expect(await home.mutate(DISCONNECT, { id })).toMatchObject({ errors: null });
  const past = { netContribution: 120, spendingTotal: -120, progress: 0.12, monthlyBudgetAmounts };
  expect(await home.readGoal()).toMatchObject({ currentBalance: 0, ...past });
  await home.addGoal();
  expect(await home.readGoal()).toMatchObject({ currentBalance: 0, ...past });
});
