/*
 * Maps the GraphQL mutations for savings goals to the functions that do the work. The resolvers
 * hold hardly any rules: they unpack the input, call one function with the context and wrap its
 * result in the shape the schema expects. Where that function's result isn't used for the answer,
 * they read the goals, the account or the event again after the change, or just report success. A
 * refusal isn't caught here, so it leaves the resolver as an error and the success answer is never
 * reached.
 */
import { requireAccount } from '../accounts/accounts.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type {
  LinkTransactionToGoalInput,
  MutationArchiveSavingsGoalArgs,
  MutationCreateGoalAccountInitialContributionsArgs,
  MutationCreateSavingsGoalContributionArgs,
  MutationCreateSavingsGoalsArgs,
  MutationCreateSavingsGoalWithdrawalArgs,
  MutationDeleteGoalEventArgs,
  MutationDeleteGoalReconciliationRecordsForTransactionArgs,
  MutationLinkTransactionToGoalArgs,
  MutationReconcileExternalSpendingArgs,
  MutationSetSavingsGoalBudgetAmountArgs,
  MutationUpdateAccountIncludeInGoalsArgs,
  MutationUpdateGoalEventArgs,
  MutationUpdateSavingsGoalArgs,
  MutationUpdateSavingsGoalsPrioritiesArgs,
  MutationWithdrawAllGoalContributionsFromAccountArgs,
} from '../generated/resolvers.ts';
import { emptyAccount, setIncluded } from './accountLinks.ts';
import { coverSpending, uncover } from './covers.ts';
import { addGoals, archiveGoal, deleteGoal, setBudgetAmount, unarchiveGoal, updateGoal } from './editing.ts';
import { loadEventOfTransaction } from './events.ts';
import { listGoals, setPriorities } from './goals.ts';
import { contributeInitially } from './initialContributions.ts';
import { contribute, deleteMove, updateMove, withdraw } from './moves.ts';
import { linkTransactions } from './transactionLinks.ts';

/**
 * Serves both linkTransactionToGoal and spendFromGoal. A goalId that is left out becomes null, so
 * leaving it out and sending null mean the same to linkTransactions.
 */
async function linkTransaction(
  context: Context,
  { transactionId, goalId = null, accountId }: LinkTransactionToGoalInput,
) {
  await linkTransactions(context, [transactionId], { goalId, accountId });
  // The event is looked up by its transaction, and after linking, so the answer reflects the
  // change just made.
  return { goalEvent: await loadEventOfTransaction(context, transactionId) };
}

/**
 * With satisfies, the resolvers are checked against the schema's types while the object keeps its
 * own, more exact type.
 */
export const mutations = {
  createSavingsGoals: async (_: unknown, { input }: MutationCreateSavingsGoalsArgs, context: Context) => ({
    savingsGoals: await addGoals(context, input.goals),
  }),
  updateSavingsGoal: async (_: unknown, { input }: MutationUpdateSavingsGoalArgs, context: Context) => ({
    savingsGoal: await updateGoal(context, input),
  }),
  async updateSavingsGoalsPriorities(
    _: unknown,
    { input }: MutationUpdateSavingsGoalsPrioritiesArgs,
    context: Context,
  ) {
    // The list must be read after the priorities are stored, or the client would get the goals as
    // they were before.
    await setPriorities(context, input.goals);
    return { goals: await listGoals(context) };
  },
  archiveSavingsGoal: async (_: unknown, { input }: MutationArchiveSavingsGoalArgs, context: Context) => ({
    savingsGoal: await archiveGoal(context, input.id),
  }),
  // Archiving, unarchiving and deleting share one argument type, as each needs just the goal's id.
  unarchiveSavingsGoal: async (_: unknown, { input }: MutationArchiveSavingsGoalArgs, context: Context) => ({
    savingsGoal: await unarchiveGoal(context, input.id),
  }),
  async deleteSavingsGoal(_: unknown, { input }: MutationArchiveSavingsGoalArgs, context: Context) {
    await deleteGoal(context, input.id);
    return { success: true };
  },
  async setSavingsGoalBudgetAmount(_: unknown, { input }: MutationSetSavingsGoalBudgetAmountArgs, context: Context) {
    await setBudgetAmount(context, input);
    return { success: true };
  },

  // The result of contribute already has the shape of the payload, with goalEvent and userNotice,
  // so it is passed on unwrapped. The same holds for withdraw below.
  createSavingsGoalContribution: (_: unknown, { input }: MutationCreateSavingsGoalContributionArgs, context: Context) =>
    contribute(context, input),
  createSavingsGoalWithdrawal: (_: unknown, { input }: MutationCreateSavingsGoalWithdrawalArgs, context: Context) =>
    withdraw(context, input),
  createGoalAccountInitialContributions: (
    _: unknown,
    { input }: MutationCreateGoalAccountInitialContributionsArgs,
    context: Context,
  ) => contributeInitially(context, input),
  updateGoalEvent: async (_: unknown, { input }: MutationUpdateGoalEventArgs, context: Context) => ({
    goalEvent: await updateMove(context, input),
  }),
  // deleteMove returns nothing and throws when the event has to stay, so reaching the return means
  // that it is gone.
  async deleteGoalEvent(_: unknown, { input }: MutationDeleteGoalEventArgs, context: Context) {
    await deleteMove(context, input.eventId);
    return { success: true };
  },

  async updateAccountIncludeInGoals(_: unknown, { input }: MutationUpdateAccountIncludeInGoalsArgs, context: Context) {
    await setIncluded(context, input.accountId, input.includeInGoalContributions);
    // The account is loaded anew, so that the client sees the flag as it is after the change.
    return { account: await requireAccount(context, input.accountId) };
  },
  async withdrawAllGoalContributionsFromAccount(
    _: unknown,
    { input }: MutationWithdrawAllGoalContributionsFromAccountArgs,
    context: Context,
  ) {
    // The account must exist before anything is taken out of it: requireAccount comes first, and
    // its id is used from there on.
    const { id } = await requireAccount(context, input.accountId);
    // Emptying an account stays out of the budget unless the input says otherwise. A single
    // contribution or withdrawal has the opposite default in addMove, where a missing value counts
    // as true.
    await emptyAccount(context, id, input.includeInBudget ?? false);
    return { account: await requireAccount(context, id) };
  },

  linkTransactionToGoal: (_: unknown, { input }: MutationLinkTransactionToGoalArgs, context: Context) =>
    linkTransaction(context, input),
  spendFromGoal: (_: unknown, { input }: MutationLinkTransactionToGoalArgs, context: Context) =>
    linkTransaction(context, input),
  async reconcileExternalSpending(_: unknown, { input }: MutationReconcileExternalSpendingArgs, context: Context) {
    await coverSpending(context, input);
    return { success: true };
  },
  // Unlike the other mutations here, this one takes the transaction's id as a direct argument, not
  // inside an input object.
  async deleteGoalReconciliationRecordsForTransaction(
    _: unknown,
    { transactionId }: MutationDeleteGoalReconciliationRecordsForTransactionArgs,
    context: Context,
  ) {
    await uncover(context, transactionId);
    return { success: true };
  },
} satisfies Resolvers['Mutation'];
