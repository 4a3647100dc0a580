import { memoize, sum, sumBy } from 'es-toolkit';
import type { Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { startOfMonth } from '../frame/months.ts';
import { savePlan } from '../frame/plannedAmounts.ts';
import { isAmong } from '../frame/search.ts';
import { listStepsOf, saveOwn } from './planning.ts';
import { keyOfLoan, ownerOfCategory } from './plans.ts';
import { readSetup, type Budget, type Setup } from './setup.ts';
import { shareOut } from './shares.ts';
import { readUsual } from './usual.ts';

/**
 * Gives the look-up of a category's share of a common budget's rest, which is what the budget plans beyond its categories' own plans.
 * Categories without a plan share it by what they usually take. Where the budget ends and all have a plan, they share it in proportion.
 */
export async function readShares(scope: Scope, setup: Setup, { key, members, parts }: Budget, isEnding = false) {
  const { usualOf } = await readUsual(scope);
  const usual = members.map((category) => usualOf(category, [category]));
  const isPlanned = ({ id, groupId }: Category, month: string) =>
    setup.plannedIn(parts.includes(id) ? id : groupId, month) !== 0;
  const sharesIn = memoize((month: string) => {
    const rest = setup.ownIn(key, month);
    const wanted = members.map((category, index) => (isPlanned(category, month) ? 0 : (usual[index] ?? 0)));
    const planned = members.map(({ id }) => setup.plannedIn(id, month));
    return shareOut(rest, rest > 0 && sum(wanted) > 0 ? wanted : planned);
  });
  return (category: Category, month: string) => {
    if (!isEnding && isPlanned(category, month)) return 0;
    return sharesIn(month)[members.findIndex(({ id }) => id === category.id)] ?? 0;
  };
}

/** The common budgets that the money of a category leaves when another takes its place. */
export const listLeft = ({ common }: Setup, { id }: Category, successor: Category) =>
  common.filter(({ members }) => {
    const ids = members.map((member) => member.id);
    return ids.includes(id) && !ids.includes(successor.id);
  });

/**
 * Lends categories that leave a common budget their share of its rest, from this month on: groceries that usually take half of a
 * flexible budget of $2,000 have $1,000 when they become fixed, and that has $1,000 left.
 */
export async function lend(scope: Scope, setup: Setup, budget: Budget, leaving: Category[], isEnding = false) {
  const { key, owner } = budget;
  // What nobody has planned yet stays open for a first plan.
  if (leaving.length === 0 || !setup.plans.has(key)) return;
  const months = listStepsOf(setup, [key], startOfMonth(scope.today()));
  const shareIn = await readShares(scope, setup, budget, isEnding);
  for (const category of leaving) {
    const loan = keyOfLoan(key, category.id);
    // A category that was left out when the budget began again still has an earlier loan.
    const lentIn = (month: string) => setup.ownIn(loan, month) + shareIn(category, month);
    await savePlan(scope.db, 'budgetAmount', { ...ownerOfCategory(category.id), lender: key }, months, lentIn);
  }
  if (isEnding) return;
  const restIn = (month: string) => setup.ownIn(key, month) - sumBy(leaving, (category) => shareIn(category, month));
  await saveOwn(scope, owner, months, restIn);
}

/** Gives a common budget back what it has lent to categories that return to it. What was planned for them since stays theirs. */
export async function takeBack(
  scope: Scope,
  { key, owner, parts }: Budget,
  returning: Category[],
  isBeginning: boolean,
) {
  const setup = await readSetup(scope);
  const month = startOfMonth(scope.today());
  // An earlier release may have left it an amount, which holds unless something is planned for its parts.
  if (returning.length === 0 && parts.every((part) => setup.plannedIn(part, month) === 0)) return;
  const loans = returning.flatMap(({ id }) => [id, keyOfLoan(key, id)]);
  const months = listStepsOf(setup, isBeginning ? loans : [key, ...loans], month);
  // Somebody may have moved more out of a category than it had planned. The budget makes up for that.
  const missingIn = (id: string, each: string) => Math.min(0, setup.ownIn(id, each));
  const backIn = (each: string) =>
    sumBy(returning, ({ id }) => setup.ownIn(keyOfLoan(key, id), each) + missingIn(id, each));
  await saveOwn(scope, owner, months, (each) => (isBeginning ? 0 : setup.ownIn(key, each)) + backIn(each));
  for (const { id } of returning) {
    await saveOwn(scope, ownerOfCategory(id), months, (each) => setup.ownIn(id, each) - missingIn(id, each));
  }
  await scope.db.deleteFrom('budgetAmount').where('lender', '=', key).where(isAmong('categoryId', returning)).execute();
}
