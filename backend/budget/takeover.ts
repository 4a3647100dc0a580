import { sumBy } from 'es-toolkit';
import { loadCategory, type Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import { listLeft, readShares } from './lending.ts';
import { followMonths } from './past.ts';
import { readSetup } from './setup.ts';

/**
 * Finds out which budget gets the money of a category that is to be deleted, and how much more it then has this month, in which it also
 * pays the category's transactions. Without a name, no budget gets the money. Null where there is none.
 */
export async function readTakeover(scope: Scope, category: Category, successorId: string | null | undefined) {
  const month = startOfMonth(scope.today());
  const setup = await readSetup(scope);
  const successor = await loadCategory(scope, successorId);
  const isSame = successor?.type === category.type && !successor.excludeFromBudget;
  const span = { first: month, last: month, only: [category.id] };
  const { stepsOf, actualIn } = await followMonths(scope, setup, span);
  const carriedCents = stepsOf(category.id).at(-1)?.carriedCents ?? 0;
  const left = successor?.type === category.type ? listLeft(setup, category, successor) : [];
  const shares = await Promise.all(left.map((budget) => readShares(scope, setup, budget)));
  const cents =
    setup.plannedIn(category.id, month) + carriedCents + sumBy(shares, (shareIn) => shareIn(category, month));
  if (cents === 0) return null;
  if (!successor || !isSame) return { name: null, amount: fromCents(cents), endingAmount: 0 };

  const payer = setup.keysOf(successor.id).at(-1) ?? successor.id;
  // The money of two parts of one budget stays in it, but what the first had for itself goes to the other.
  const key = payer === setup.keysOf(category.id).at(-1) ? successor.id : payer;
  const item = [...setup.categories, ...setup.groups].find(({ id }) => id === key);
  return {
    name: item?.name ?? 'The flexible budget',
    amount: fromCents(cents - actualIn([category], month)),
    endingAmount: setup.goesOn(payer, month) ? 0 : fromCents(carriedCents),
  };
}
