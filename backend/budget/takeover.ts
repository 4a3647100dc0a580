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
 * Which budget the money of a category goes to if another takes its place, and how much more that has by it in this month,
 * whose transactions go along. Null where no money changes hands.
 */
export async function readTakeover(scope: Scope, category: Category, successorId: string) {
  const ledger = await readLedger(scope);
  const { month, categories, groups, payerOf, lines } = ledger;
  const { usualOf } = await readUsual(scope);
  const successors = new Map([[category.id, successorId]]);
  const { shares } = handOver(ledger, ledger, successors, (each) => usualOf(each, [each]));
  // The money of two parts of one budget stays in it, but what the first had for itself goes to the other.
  const payer = payerOf.get(successorId) ?? '';
  const key = payer === payerOf.get(category.id) ? successorId : payer;
  const given = shares.get(key) ?? [];
  const cents = sumBy(given, (share) => share.plannedIn(month) + share.carriedInto(month));
  const owner = lines.get(key)?.owner;
  if (!owner || cents === 0) return null;

  const spentBy = await readActual(scope, [
    { startDate: month, endDate: endOfMonth(month), categories: [category.id] },
  ]);
  const item = owner.categoryId ? categories.get(owner.categoryId) : groups.get(owner.categoryGroupId ?? '');
  return { name: item?.name ?? 'The flexible budget', amount: fromCents(cents - spentBy([category])(month)) };
}
