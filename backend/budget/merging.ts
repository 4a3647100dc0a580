import type { Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { addFormerSpending } from './former.ts';
import { emptyRollover } from './funds.ts';
import { lend, listLeft } from './lending.ts';
import { savePast } from './monthEnd.ts';
import { followMonths, readLastWritten } from './past.ts';
import { listStepsOf, saveOwn } from './planning.ts';
import { ownerOfCategory } from './plans.ts';
import { readSetup, type Setup } from './setup.ts';

/**
 * Adds the budgets that past months had for a category to those of the one that replaces it. Where only one of the two rolled over, what
 * the other had left is taken off what the next month begins with.
 */
async function addUpPast(scope: Scope, setup: Setup, categories: [Category, Category]) {
  const ids = categories.map(({ id }) => id);
  const { month: first } = await scope.db
    .selectFrom('pastBudget')
    .select(({ fn }) => fn.min<string | null>('month').as('month'))
    .where('categoryId', 'in', ids)
    .executeTakeFirstOrThrow();
  if (!first) return [];
  const last = await readLastWritten(scope);
  const { stepsOf } = await followMonths(scope, setup, { first, last, only: ids });
  const [ofOne = [], ofOther = []] = ids.map((id) => stepsOf(id).filter(({ month }) => month >= first));
  return ofOther.flatMap((other, index) => {
    const one = ofOne[index];
    if (!one) return [];
    const ending = [one, other].filter(({ goesOn }) => !goesOn);
    const lost = ending.length === 1 ? (ending[0]?.leftCents ?? 0) : 0;
    return {
      categoryId: categories[1].id,
      month: other.month,
      plannedCents: one.plannedCents + other.plannedCents,
      goesOn: one.goesOn || other.goesOn,
      isBeside: (other.goesOn ? other : one).isBeside,
      nextCents: one.nextCents + other.nextCents - lost,
    };
  });
}

/** Runs the change that deletes or disables a category, and gives its plans and past budgets to the one that replaces it. */
export async function giveWay<T>(
  scope: Scope,
  id: string,
  successorId: string | null | undefined,
  change: () => Promise<T>,
) {
  const { db } = scope;
  const before = await readSetup(scope);
  const [one, other] = [id, successorId].map((each) => before.categories.find((category) => category.id === each));
  if (!one || !other || one === other || one.type !== other.type) return change();
  for (const budget of listLeft(before, one, other)) await lend(scope, before, budget, [one]);
  const setup = await readSetup(scope);
  const past = await addUpPast(scope, setup, [one, other]);
  const former = await db.selectFrom('formerSpending').selectAll().where('categoryId', '=', id).execute();
  const result = await change();

  await db.deleteFrom('pastBudget').where('categoryId', '=', id).execute();
  await db.deleteFrom('formerSpending').where('categoryId', '=', id).execute();
  await savePast(scope, past);
  await addFormerSpending(
    scope,
    former.map((row) => ({ ...row, categoryId: other.id })),
  );
  await db.deleteFrom('budgetAmount').where('categoryId', '=', id).execute();
  // Earlier months tell both plans as well, but a budget begins with its first one.
  const keys = [id, ...(setup.budgets.get(id)?.parts ?? []), other.id];
  const [first = ''] = keys.flatMap((key) => setup.plans.get(key)?.map(({ month }) => month) ?? []).sort();
  const months = first ? listStepsOf(setup, keys, first) : [];
  const plannedIn = (month: string) => setup.ownIn(other.id, month) + setup.plannedIn(id, month);
  await saveOwn(scope, ownerOfCategory(other.id), months, plannedIn);
  await emptyRollover(scope, id);
  return result;
}
