/*
 * Puts one household with two goals and four accounts through a hundred randomly picked changes:
 * money moved in and out, links, archiving, transactions, balances and accounts closed or deleted.
 * The steps share the two id lists, the list of added transactions and the day of the clock, so
 * that what one step does depends on those before it. After each step the home is read again,
 * which is where the sums are checked.
 */
import { createRandom } from '../frame/random.ts';
import { createGoalsHome } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { settle } from './accountLinks.ts';

const server = setUpTestServer();

const UPDATE =
  'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { errors { message } } }';
const DELETE =
  'mutation ($input: DeleteTransactionMutationInput!) { deleteTransaction(input: $input) { errors { message } } }';
const UPDATE_ACCOUNT =
  'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }';

/** `read` compares each account's balance with what the goals hold, what waits and what is available. */
test('whatever is done in whatever order, no money appears or gets lost', async () => {
  const home = await createGoalsHome(server);
  const random = createRandom('goals');
  const goalIds = [await home.addGoal(), await home.addGoal({ isSinkingFund: true })];
  const accountIds = [home.potId, home.accountId('cash'), home.accountId('st_401k'), home.accountId('credit_card')];
  const transactionIds: string[] = [];
  // Raised before it is used, so the first move of the clock goes to 19 March. From the 31st on
  // the clock stays at noon of that day.
  let day = 18;
  // Functions, not values: each call draws anew, so one step may use another goal or account than
  // the step before.
  const [goalId, accountId] = [() => random.pick(goalIds), () => random.pick(accountIds)];
  const dollars = () => random.int(-20_000, 20_000) / 100;

  const steps: (() => Promise<unknown>)[] = [
    () =>
      home.change('createSavingsGoalContribution', 'CreateSavingsGoalContributionInput', {
        id: goalId(),
        accountId: accountId(),
        amount: random.int(1, 900),
        date: '2026-03-05',
      }),
    () => home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId(), accountIdsToLink: [accountId()] }),
    () =>
      home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId(), accountIdsToUnlink: [accountId()] }),
    () => home.change('archiveSavingsGoal', 'ArchiveSavingsGoalInput', { id: goalId() }),
    () => home.change('unarchiveSavingsGoal', 'UnarchiveSavingsGoalInput', { id: goalId() }),
    () =>
      home.change('withdrawAllGoalContributionsFromAccount', 'WithdrawAllGoalContributionsFromAccountInput', {
        accountId: accountId(),
      }),
    async () => {
      const category = random.pick(['shopping', 'transfer', 'interest'] as const);
      const more = { accountId: accountId(), date: `2026-03-${random.int(10, 27)}`, shouldUpdateBalance: true };
      const transactionId = await home.add('Corner Shop', dollars(), category, more);
      transactionIds.push(transactionId);
      const link = { transactionId, goalId: goalId(), accountId: random.pick([null, ...accountIds]) };
      await home.change('linkTransactionToGoal', 'LinkTransactionToGoalInput', link);
    },
    async () => {
      // The transaction added last, if one is left. Before the first is added there is none, and
      // the step does nothing.
      const id = transactionIds.at(-1);
      if (id) await home.mutate(UPDATE, { input: { id, amount: dollars(), category: home.categoryId('transfer') } });
    },
    async () => {
      // Takes the oldest out of the list, so that no later step changes or deletes it again.
      const id = transactionIds.shift();
      if (id) await home.mutate(DELETE, { input: { id } });
    },
    () => home.mutate(UPDATE_ACCOUNT, { input: { id: home.potId, displayBalance: random.int(-100, 8000) } }),
    () =>
      home.mutate(UPDATE_ACCOUNT, {
        input: { id: accountId(), deactivatedAt: random.chance(0.3) ? '2026-03-18' : null },
      }),
    async () => {
      const id = accountId();
      const close = (deactivatedAt: string | null) => home.mutate(UPDATE_ACCOUNT, { input: { id, deactivatedAt } });
      // Opens the account first, because the comparison at the end is also made with an open one.
      await close(null);
      const readGoals = async () => goalIds.map((await home.read()).goal);
      // A linked account may have gained something since the last change.
      await settle(home.scope);
      // Read only after settling, or a gain booked in between would look like a difference made by
      // deleting.
      const before = await readGoals();
      if (random.chance(0.5)) await close('2026-03-12');
      await home.mutate('mutation ($id: UUID!) { deleteAccount(id: $id) { errors { message } } }', { id });
      // Checks the sums while the account is gone too, not just once it is back.
      await home.read();
      await home.mutate('mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { errors { message } } }', { id });
      await close(null);
      expect(await readGoals()).toEqual(before);
    },
    () => Promise.resolve(home.setClock(`2026-03-${Math.min(31, ++day)}T12:00:00Z`)),
  ];
  for (let count = 0; count < 100; count++) {
    await random.pick(steps)();
    await home.read();
  }
});
