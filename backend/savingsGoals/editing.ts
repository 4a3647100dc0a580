import type { Context, Scope } from '../frame/context.ts';
import { isOn } from '../flags/treatments.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { moveReferences } from '../frame/references.ts';
import type {
  CreateSavingsGoalInput,
  SetSavingsGoalBudgetAmountInput,
  UpdateSavingsGoalInput,
} from '../generated/resolvers.ts';
import { linkAccount, returnAccounts, setRebalancesInBudget, settle, unlinkAccounts } from './accountLinks.ts';
import { dropUnusedCovers } from './covers.ts';
import { changeGoal, createGoals, loadGoal, requireActiveGoal, requireGoal } from './goals.ts';
import { clearAccountPlans, loadPlans, setPlan, skipMonths } from './plans.ts';

export async function addGoals(context: Context, inputs: readonly CreateSavingsGoalInput[]) {
  const ids = await createGoals(context, inputs);
  const month = context.today();
  for (const [index, { plannedMonthlyContribution: amount }] of inputs.entries()) {
    if (amount) await setPlan(context, ids[index] ?? '', null, { month, amount });
  }
  return Promise.all(ids.map((id) => loadGoal(context, id)));
}

export async function updateGoal(context: Context, input: UpdateSavingsGoalInput) {
  const { id, accountIdsToLink, accountIdsToUnlink, updatesForAccountLinks } = input;
  await changeGoal(context, input);

  if (accountIdsToUnlink) {
    await (input.returnsLinkedMoney ? returnAccounts : unlinkAccounts)(context, id, accountIdsToUnlink);
  }
  if (accountIdsToLink?.length) {
    const goal = await requireActiveGoal(context, id);
    for (const accountId of new Set(accountIdsToLink)) await linkAccount(context, goal, accountId);
  }
  for (const isIncluded of [true, false]) {
    const updates = updatesForAccountLinks?.filter(
      (update) => Boolean(update.includeRebalancesInBudget) === isIncluded,
    );
    const accountIds = updates?.map(({ accountId }) => accountId) ?? [];
    if (accountIds.length > 0) await setRebalancesInBudget(context, id, accountIds, isIncluded);
  }

  const month = context.today();
  if (typeof input.budgetToApplyToFutureMonths === 'number') {
    // One amount for the whole goal leaves none for single accounts.
    await clearAccountPlans(context, id);
    await setPlan(context, id, null, { month, amount: input.budgetToApplyToFutureMonths });
  }
  for (const { accountId = null, amount } of input.accountBudgetAmounts ?? []) {
    await setPlan(context, id, accountId, { month, amount });
  }
  await settle(context);
  return requireGoal(context, id);
}

export async function setBudgetAmount(scope: Scope, input: SetSavingsGoalBudgetAmountInput) {
  const { month, amount, accountId = null } = input;
  const goal = await requireGoal(scope, input.savingsGoalId);
  const toFuture = input.applyToFuture ?? false;
  if (!accountId && !(await isOn(scope, 'feat-savings-goals-growth-rates'))) {
    // Where accounts don't grow, a goal has one amount, wherever the money comes from.
    const accounts = new Set((await loadPlans(scope, goal.id)).flatMap(({ accountId }) => accountId ?? []));
    for (const id of accounts) await setPlan(scope, goal.id, id, { month, amount: 0, toFuture });
  }
  await setPlan(scope, goal.id, accountId, { month, amount, toFuture, canTakeOut: !accountId });
}

/** Frees the goal's money in its accounts. Its history stays, and so does its claim, should it be taken up again. */
export async function archiveGoal(scope: Scope, id: string) {
  const { archivedAt } = await requireGoal(scope, id);
  await unlinkAccounts(scope, id);
  await setArchived(scope, id, archivedAt ?? scope.now().toISOString());
  return requireGoal(scope, id);
}

/** The budgets of the months in between were without it, and stay so. */
export async function unarchiveGoal(scope: Scope, id: string) {
  const { archivedAt } = await requireGoal(scope, id);
  if (archivedAt) {
    const firstWithout = addMonths(startOfMonth(scope.dayOf(archivedAt)), 1);
    await skipMonths(scope, id, firstWithout, startOfMonth(scope.today()));
  }
  await setArchived(scope, id, null);
  return requireGoal(scope, id);
}

async function setArchived(scope: Scope, id: string, archivedAt: string | null) {
  await scope.db.updateTable('savingsGoal').set({ archivedAt }).where('id', '=', id).execute();
  await settle(scope);
}

export async function deleteGoal(scope: Scope, id: string) {
  await requireGoal(scope, id);
  await moveReferences(scope, 'savingsGoal', id);
  await scope.db.deleteFrom('savingsGoal').where('id', '=', id).execute();
  await dropUnusedCovers(scope);
  await settle(scope);
}
