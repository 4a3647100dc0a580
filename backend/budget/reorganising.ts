import type { Scope } from '../frame/context.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { saveRollover } from './funds.ts';
import { lend, takeBack } from './lending.ts';
import { keyOfLoan, ownerOfCategory } from './plans.ts';
import { readSetup, type Setup } from './setup.ts';

/**
 * Lets categories keep what has rolled over: one that was part of a common fund when the last month ended, and leaves it, rolls over by
 * itself until it is part of one again.
 */
async function keepFunds(scope: Scope, before: Setup, after: Setup) {
  const { db } = scope;
  const month = startOfMonth(scope.today());
  const isInFund = ({ keysOf, goesOn }: Setup, id: string) => {
    const payer = keysOf(id).at(-1) ?? id;
    return payer !== id && goesOn(payer, month);
  };
  const carried = await db
    .selectFrom('pastBudget')
    .select('categoryId')
    .where('month', '=', addMonths(month, -1))
    .where(({ or, eb }) => or([eb('goesOn', '=', true), eb('nextCents', '!=', 0)]))
    .execute();
  const variabilities = new Map(after.categories.map(({ id, variability }) => [id, variability]));
  for (const { categoryId: id } of carried) {
    if (!isInFund(before, id) || after.rowOf(id, month).goesOn) continue;
    const begun = { rolloverEnabled: true, rolloverStartMonth: month, isAutomatic: true };
    await saveRollover(scope, ownerOfCategory(id), begun, variabilities.get(id));
  }
  const returned = after.categories.flatMap(({ id }) => (isInFund(after, id) ? id : []));
  await db
    .deleteFrom('budgetRollover')
    .where('isAutomatic', '=', true)
    .where(isAmong('categoryId', returned))
    .execute();
}

/**
 * Runs a change that may move categories from one common budget to another. Their own plans and money go along by themselves. Of what
 * the budget has besides, it lends them a share, and gets it back when they return.
 */
export async function reorganise<T>(scope: Scope, change: () => Promise<T>) {
  const before = await readSetup(scope);
  const result = await change();
  const after = await readSetup(scope);
  for (const budget of before.common) {
    const staying = new Set(after.budgets.get(budget.key)?.members.map(({ id }) => id));
    const leaving = budget.members.filter(({ id }) => !staying.has(id));
    await lend(scope, before, budget, leaving, !after.budgets.has(budget.key));
  }
  for (const budget of after.common) {
    const isBeginning = !before.budgets.has(budget.key);
    const returning = budget.members.filter(({ id }) => after.plans.has(keyOfLoan(budget.key, id)));
    if (isBeginning || returning.length > 0) await takeBack(scope, budget, returning, isBeginning);
  }
  await keepFunds(scope, before, after);
  return result;
}
