import { sumBy } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { savePlan } from '../frame/plannedAmounts.ts';
import { isAmong } from '../frame/search.ts';
import { saveRollover } from './funds.ts';
import { listStepsOf, saveOwn } from './planning.ts';
import { keyOfLoan, ownerOfCategory } from './plans.ts';
import { readSetup, type Budget, type Setup } from './setup.ts';
import { shareOut } from './shares.ts';
import { readUsual } from './usual.ts';

/**
 * Lends what a common budget has besides its parts' own plans to its categories, since it has ended: by what they usually take,
 * among those without a plan, or if all have one, in proportion.
 */
async function lendRest(scope: Scope, before: Setup, after: Setup, { key, members }: Budget) {
  const month = startOfMonth(scope.today());
  const takers = members.filter(({ id }) => after.budgets.has(id));
  const { usualOf } = await readUsual(scope);
  const planned = takers.map(({ id }) => before.plannedIn(id, month));
  const usual = takers.map((category, index) => (planned[index] === 0 ? usualOf(category, [category]) : 0));
  const hasUsual = usual.some((cents) => cents > 0);
  const months = listStepsOf(before, [key, ...takers.map(({ id }) => keyOfLoan(key, id))], month);
  const sharesIn = (each: string) => {
    const rest = before.ownIn(key, each);
    return shareOut(rest, rest > 0 && hasUsual ? usual : planned);
  };
  for (const [index, { id }] of takers.entries()) {
    // Who was no part of it for a while may still have something.
    const lentIn = (each: string) => (sharesIn(each)[index] ?? 0) + before.ownIn(keyOfLoan(key, id), each);
    await savePlan(scope.db, 'budgetAmount', { ...ownerOfCategory(id), lender: key }, months, lentIn);
  }
}

/** Gives a common budget back what it has lent, since it begins again. What was planned since stays planned. */
async function takeBack(scope: Scope, setup: Setup, { key, owner, members, parts }: Budget) {
  const month = startOfMonth(scope.today());
  const lent = members.filter(({ id }) => setup.plans.has(keyOfLoan(key, id)));
  // An earlier release may have left it an amount, which holds unless something is planned for its parts.
  if (lent.length === 0 && parts.every((part) => setup.plannedIn(part, month) === 0)) return;
  const keys = lent.flatMap(({ id }) => [id, keyOfLoan(key, id)]);
  const months = listStepsOf(setup, keys, month);
  // Who was planned less than was lent has nothing of its own.
  const keptIn = (id: string, each: string) => Math.max(0, setup.ownIn(id, each));
  const backIn = (each: string) =>
    sumBy(keys, (some) => setup.ownIn(some, each)) - sumBy(lent, ({ id }) => keptIn(id, each));
  await saveOwn(scope, owner, months, backIn);
  for (const { id } of lent) await saveOwn(scope, ownerOfCategory(id), months, (each) => keptIn(id, each));
  await scope.db.deleteFrom('budgetAmount').where('lender', '=', key).where(isAmong('categoryId', lent)).execute();
}

/**
 * What has rolled over goes on to: who was part of a common fund when the last month ended, and leaves it, is one of its own, until
 * it is part of one again.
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
  for (const { categoryId: id } of carried) {
    if (!isInFund(before, id) || after.rowOf(id, month).goesOn) continue;
    const begun = { rolloverEnabled: true, rolloverStartMonth: month, isAutomatic: true };
    await saveRollover(scope, ownerOfCategory(id), begun);
  }
  const returned = after.categories.flatMap(({ id }) => (isInFund(after, id) ? id : []));
  await db
    .deleteFrom('budgetRollover')
    .where('isAutomatic', '=', true)
    .where(isAmong('categoryId', returned))
    .execute();
}

/**
 * Runs a change after which other budgets may pay for what there is. Plans and money belong to the categories and go along by
 * themselves. Only what a common budget has besides needs a place when that ends.
 */
export async function reorganise<T>(scope: Scope, change: () => Promise<T>) {
  const before = await readSetup(scope);
  const result = await change();
  const after = await readSetup(scope);
  for (const budget of before.common) if (!after.budgets.has(budget.key)) await lendRest(scope, before, after, budget);
  for (const budget of after.common) if (!before.budgets.has(budget.key)) await takeBack(scope, after, budget);
  await keepFunds(scope, before, after);
  return result;
}
