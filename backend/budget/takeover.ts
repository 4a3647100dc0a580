import { sumBy } from 'es-toolkit';
import type { Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents } from '../frame/money.ts';
import { endOfMonth } from '../frame/months.ts';
import { readActual } from './budget.ts';
import { handOver } from './handover.ts';
import { readLedger } from './ledger.ts';
import { readUsual } from './usual.ts';

/**
 * Which budget the money of a category goes to if that is deleted, and how much more that has by it in this month, whose
 * transactions go along. Without a name, nobody takes it over. Null where no money changes hands.
 */
export async function readTakeover(scope: Scope, category: Category, successorId: string | null | undefined) {
  const ledger = await readLedger(scope);
  const { month, categories, groups, payerOf, budgets } = ledger;
  const { usualOf } = await readUsual(scope);
  const successors = new Map(successorId ? [[category.id, successorId]] : []);
  const { shares } = handOver(ledger, ledger, successors, (each) => usualOf(each, [each]));
  const payer = payerOf.get(category.id);
  const payerThen = payerOf.get(successorId ?? '') ?? '';
  // The money of two parts of one budget stays in it, but what the first had for itself goes to the other.
  const key = payerThen === payer ? (successorId ?? '') : payerThen;
  const given = shares.get(key);
  if (!given && payer !== category.id) return null;

  const cents = given
    ? sumBy(given, (share) => share.plannedIn(month) + share.carriedInto(month))
    : ledger.plannedIn(category.id, month) + ledger.carriedInto(category.id, month);
  if (cents === 0) return null;
  const spentBy = await readActual(scope, [
    { startDate: month, endDate: endOfMonth(month), categories: [category.id] },
  ]);
  const owner = budgets.get(key)?.owner;
  const item = categories.get(owner?.categoryId ?? '') ?? groups.get(owner?.categoryGroupId ?? '');
  return {
    name: given ? (item?.name ?? 'The flexible budget') : null,
    amount: fromCents(cents - spentBy([category])(month)),
  };
}
