/*
 * Answers GraphQL queries and mutations about earlier goals, their account allocations and their
 * planned contributions. Mutations pass their input to the functions that write and wrap what
 * comes back in a payload, usually with the goal itself. What these return are records with
 * amounts in cents; the field resolvers of each type turn them into the amounts of the API, and
 * read balances, plans or allocations only for the fields that a query asks for. Archiving and
 * planning a month take several steps in a fixed order, so they have functions of their own ahead
 * of the resolver map.
 */
import { loadAccount, requireAccount, type Account } from '../accounts/accounts.ts';
import type { Context, Scope } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { related } from '../frame/loaders.ts';
import { fromCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import type {
  MutationArchiveGoalArgs,
  MutationCreateGoalAccountAllocationArgs,
  MutationCreateGoalsArgs,
  MutationCreateOrUpdateGoalPlannedContributionArgs,
  MutationDeleteGoalAccountAllocationArgs,
  MutationUpdateGoalAccountAllocationArgs,
  MutationUpdateGoalPrioritiesArgs,
  MutationUpdateGoalV2Args,
  QueryGoalsV2Args,
} from '../generated/resolvers.ts';
import { pictureUrl } from '../pictures/pictures.ts';
import {
  createAllocation,
  deleteAllocation,
  listEligibleAccounts,
  listSuggestedAccounts,
  listUnallocated,
  loadAllocationsOfAccount,
  loadAllocationsOfGoal,
  readCents,
  updateAllocation,
  type Allocation,
} from './allocations.ts';
import { listPlannedMonths, summarizeMonths } from './contributions.ts';
import {
  changeGoal,
  createGoals,
  deleteGoal,
  listEarlierGoals,
  loadEarlierGoal,
  optionOf,
  requireGoal,
  setPriorities,
  updateGoal,
  type EarlierGoal,
} from './earlierGoals.ts';
import { countMonthsLeft, estimateCompletion, readCompletion, readCurrentCents, readMonthChange } from './figures.ts';
import { loadPlans, plannedIn, plannedOnwards, setPlan } from './plans.ts';
import { hasEarlierGoals, readUpdate } from './updateState.ts';

interface ById {
  id: string;
}

/** Its accounts are free for other goals; what it had stays on record. */
async function archiveGoal(scope: Scope, id: string) {
  // Refuses an unknown goal before anything is written. One that is archived already goes back
  // unchanged: its allocations are gone, and a second pass would replace the time at which it was
  // archived.
  const goal = await requireGoal(scope, id);
  if (goal.archivedAt) return goal;
  // Has to be read while the goal still has its allocations and isn't yet marked as archived. Once
  // the rows below are deleted, this figure can't be worked out from the accounts any more.
  const archivedCents = await readCurrentCents(scope, goal);
  const archived = await changeGoal(scope, id, { archivedAt: scope.now().toISOString(), archivedCents });
  await scope.db.deleteFrom('earlierGoalAllocation').where('goalId', '=', id).execute();
  return archived;
}

/**
 * Callers await the write before they call this, so the goal is read after the change. Its id
 * comes from the allocation rather than from the input.
 */
const withAllocation = async (context: Context, allocation: Allocation) => ({
  goalAccountAllocation: allocation,
  goal: await requireGoal(context, allocation.goalId),
});

async function planMonth(context: Context, { input }: MutationCreateOrUpdateGoalPlannedContributionArgs) {
  // `setPlan` doesn't look up the goal it is given, so an id that isn't a known goal has to be
  // stopped here.
  const { id } = await requireGoal(context, input.goalId);
  // `plannedIn` compares months for equality, so whatever day the input names is brought to the
  // start of its month. Without a month, the current one is planned.
  const month = startOfMonth(input.month ?? context.today());
  // A missing or null amount plans 0 cents. As `toFuture` is false, this is a plan for the one
  // month, not for those after it.
  await setPlan(context, id, { month, amount: input.amount ?? 0, toFuture: false });
  // Answers with what holds for the month now: its own plan first, otherwise the latest that holds
  // onwards from it or an earlier month, otherwise 0.
  const cents = plannedIn(await loadPlans(context, id), month) ?? 0;
  // Plans are keyed by goal, month and `isOnwards` and have no id, so one is put together from
  // goal and month. `goalId` and `cents` are what the field resolvers of GoalPlannedContributionV2
  // read.
  return { goalPlannedContribution: { id: `${id}:${month}`, goalId: id, month, cents } };
}

/**
 * Makes a resolver for a field that only converts one column: `amount('targetCents')` on a goal
 * with 25_000_00 hands that number to `fromCents`. `Name` ties it to parents that have such a
 * column, with null allowed.
 */
const amount =
  <Name extends string>(name: Name) =>
  (parent: Record<Name, number | null>) =>
    fromCents(parent[name]);

export const resolvers = {
  Query: {
    async goalsV2(_: unknown, { ids }: QueryGoalsV2Args, context: Context) {
      const goals = await listEarlierGoals(context);
      // Without `ids` all goals are returned, while an empty list returns none. Ids that match
      // nothing are left out silently, and the goals keep the order of the list, not that of
      // `ids`.
      return ids ? goals.filter(({ id }) => ids.includes(id)) : goals;
    },
    goalV2: (_: unknown, { id }: ById, context: Context) => loadEarlierGoal(context, id),
    accountsWithUnallocatedBalancesForGoals: (_: unknown, _args: unknown, context: Context) => listUnallocated(context),
    legacyGoalsMigrationData: (_: unknown, _args: unknown, context: Context) => listEarlierGoals(context),
    // Also true for a household that never had earlier goals or has deleted them all. The date
    // below is then null unless the update was completed, so true here doesn't promise a date.
    migratedToSavingsGoals: async (_: unknown, _args: unknown, context: Context) => !(await hasEarlierGoals(context)),
    migratedToSavingsGoalsAt: async (_: unknown, _args: unknown, context: Context) =>
      (await readUpdate(context))?.completedAt ?? null,
  },

  Mutation: {
    createGoals: async (_: unknown, { input }: MutationCreateGoalsArgs, context: Context) => ({
      goals: await createGoals(context, input.goals ?? []),
    }),
    updateGoalV2: async (_: unknown, { input }: MutationUpdateGoalV2Args, context: Context) => ({
      goal: await updateGoal(context, input),
    }),
    updateGoalPriorities: async (_: unknown, { input }: MutationUpdateGoalPrioritiesArgs, context: Context) => ({
      goals: await setPriorities(context, input.goals ?? []),
    }),
    // Sets the time of completion and nothing else. Unlike archiving, it leaves the allocations
    // alone, so the accounts stay with the goal.
    markGoalComplete: async (_: unknown, { input }: MutationArchiveGoalArgs, context: Context) => ({
      goal: await changeGoal(context, input.id, { completedAt: context.now().toISOString() }),
    }),
    markGoalIncomplete: async (_: unknown, { input }: MutationArchiveGoalArgs, context: Context) => ({
      goal: await changeGoal(context, input.id, { completedAt: null }),
    }),
    archiveGoal: async (_: unknown, { input }: MutationArchiveGoalArgs, context: Context) => ({
      goal: await archiveGoal(context, input.id),
    }),
    // Both columns are cleared together, since the archived amount only means something next to
    // the time. Nothing here puts back the allocations that archiving deleted: accounts have to be
    // assigned to the goal again.
    unarchiveGoal: async (_: unknown, { input }: MutationArchiveGoalArgs, context: Context) => ({
      goal: await changeGoal(context, input.id, { archivedAt: null, archivedCents: null }),
    }),
    // By the schema, allocations and plans go along with a deleted goal, while its transactions
    // stay and only lose their link.
    async deleteGoalV2(_: unknown, { input }: MutationArchiveGoalArgs, context: Context) {
      await deleteGoal(context, input.id);
      return { success: true };
    },
    createOrUpdateGoalPlannedContribution: (
      _: unknown,
      args: MutationCreateOrUpdateGoalPlannedContributionArgs,
      context: Context,
    ) => planMonth(context, args),

    createGoalAccountAllocation: async (
      _: unknown,
      { input }: MutationCreateGoalAccountAllocationArgs,
      context: Context,
    ) => withAllocation(context, await createAllocation(context, input)),
    updateGoalAccountAllocation: async (
      _: unknown,
      { input }: MutationUpdateGoalAccountAllocationArgs,
      context: Context,
    ) => withAllocation(context, await updateAllocation(context, input)),
    async deleteGoalAccountAllocation(
      _: unknown,
      { input }: MutationDeleteGoalAccountAllocationArgs,
      context: Context,
    ) {
      // No allocation is left to lead to the goal, as it does in the two mutations above, so goal
      // and account are found by the ids of the input.
      await deleteAllocation(context, input);
      return {
        success: true,
        goal: await requireGoal(context, input.goalId),
        account: await requireAccount(context, input.accountId),
      };
    },
  },

  GoalV2: {
    // A goal whose objective has no option counts as an asset, so the field never comes out null.
    type: (goal: EarlierGoal) => optionOf(goal)?.type ?? 'asset',
    defaultName: (goal: EarlierGoal) => optionOf(goal)?.defaultName ?? null,
    imageStorageProviderId: ({ imageStorageProviderId }: EarlierGoal, _: unknown, context: Context) =>
      pictureUrl(context, imageStorageProviderId),
    targetAmount: amount('targetCents'),
    startingAmount: amount('startingCents'),
    plannedMonthlyPretaxContribution: amount('plannedPretaxCents'),
    currentAmount: async (goal: EarlierGoal, _: unknown, context: Context) =>
      fromCents(await readCurrentCents(context, goal)),
    completionPercent: (goal: EarlierGoal, _: unknown, context: Context) => readCompletion(context, goal),
    estimatedMonthsUntilCompletion: (goal: EarlierGoal, _: unknown, context: Context) => countMonthsLeft(context, goal),
    estimatedCompletionMonth: (goal: EarlierGoal, _: unknown, context: Context) => estimateCompletion(context, goal),
    // Plans for single months are passed over on purpose: with 300_00 from January onwards and
    // 500_00 for this month alone, the answer is still 300_00.
    plannedMonthlyContribution: async ({ id }: EarlierGoal, _: unknown, context: Context) =>
      fromCents(plannedOnwards(await loadPlans(context, id), startOfMonth(context.today()))),
    plannedContributions: (goal: EarlierGoal, _: unknown, context: Context) => listPlannedMonths(context, goal),
    monthlyContributionSummaries: (goal: EarlierGoal, _: unknown, context: Context) => summarizeMonths(context, goal),
    accountAllocations: ({ id }: EarlierGoal, _: unknown, context: Context) => loadAllocationsOfGoal(context, id),
    eligibleAccounts: (goal: EarlierGoal, _: unknown, context: Context) => listEligibleAccounts(context, goal),
    suggestedAccounts: (goal: EarlierGoal, _: unknown, context: Context) => listSuggestedAccounts(context, goal),
    // It belongs to goals from before these, which nobody has.
    legacyGoal: () => null,
  },
  GoalPlannedContributionV2: {
    goal: related('goalId', loadEarlierGoal),
    amount: amount('cents'),
  },
  GoalContributionMonthlySummary: {
    // The two are added, so `debit` has to carry a minus sign: 500_00 and -120_00 make 380_00.
    sum: ({ credit, debit }: { credit: number; debit: number }) => fromCents(credit + debit),
    sumCredit: amount('credit'),
    sumDebit: amount('debit'),
    plannedAmount: amount('planned'),
  },
  GoalAccountAllocation: {
    goal: related('goalId', loadEarlierGoal),
    account: related('accountId', loadAccount),
    amount: amount('cents'),
    // Only null stands for the whole balance. An allocation of 0 is a fixed amount like others.
    useEntireAccountBalance: ({ cents }: Allocation) => cents === null,
    currentAmount: async (allocation: Allocation, _: unknown, context: Context) =>
      fromCents(await readCents(context, allocation)),
    currentMonthChange: (allocation: Allocation, _: unknown, context: Context) => readMonthChange(context, allocation),
  },
  GoalAccountAllocationCurrentMonthChange: { amount: amount('cents') },
  LegacyGoalMigrationData: { type: (goal: EarlierGoal) => optionOf(goal)?.type ?? 'asset' },

  Account: {
    goalAllocations: ({ id }: Account, _: unknown, context: Context) => loadAllocationsOfAccount(context, id),
  },
  Transaction: { goal: related('earlierGoalId', loadEarlierGoal) },
} satisfies Resolvers;
