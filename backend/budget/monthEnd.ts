import { sumBy } from 'es-toolkit';
import type { Category } from '../categories/categories.ts';
import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { addMonths, endOfMonth, startOfMonth } from '../frame/months.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { readOpenMonth, type PastMonth } from './past.ts';
import type { Rollover } from './rollovers.ts';
import { readSetup, type Setup } from './setup.ts';
import { shareOut } from './shares.ts';
import { readSpending, type Spending } from './spending.ts';

type Weight = (category: Category) => number;

/**
 * Shares what a common budget has for some categories in a month among those that are no funds, by what each has spent: first
 * among those without a plan of their own. What it has less than its parts, these give by what they have, and last of all those
 * which are of another kind and only there with their group.
 */
export function shareAmong(
  { rollovers, keysOf }: Setup,
  key: string,
  month: string,
  members: Category[],
  cents: number,
  { spentOf, plannedOf }: { spentOf: Weight; plannedOf: Weight },
) {
  const isFund = ({ id }: Category) => {
    const keys = keysOf(id);
    // One that begins later would take its share along.
    const isThenOrLater = ({ endMonth }: Rollover) => !endMonth || endMonth > month;
    return keys.slice(0, keys.indexOf(key)).some((part) => rollovers.get(part)?.some(isThenOrLater));
  };
  const others = members.filter((each) => !isFund(each));
  const alike = others.filter((each) => (each.budgetVariability ?? 'flexible') === each.variability);
  const without = others.filter((each) => plannedOf(each) === 0);
  const spending = without.filter((each) => spentOf(each) > 0);
  const [takers = others.length > 0 ? others : members] =
    cents < 0
      ? [alike].filter((some) => sumBy(some, plannedOf) >= -cents)
      : [spending, without].filter(({ length }) => length > 0);
  const shares = shareOut(cents, takers.map(cents < 0 ? plannedOf : spentOf));
  return takers.map(({ id }, index) => ({ id, cents: shares[index] ?? 0 }));
}

/** What a month has left behind: each category its own plan, and its share of what was planned for several together. */
export function writeMonth(setup: Setup, month: string, { actualIn }: Spending): PastMonth[] {
  const rows = new Map(
    setup.categories
      .filter(({ type, isDisabled }) => type !== 'transfer' && !isDisabled)
      .map(({ id }) => [id, { categoryId: id, month, ...setup.rowOf(id, month) }]),
  );
  const weights = {
    spentOf: (category: Category) => actualIn([category], month),
    plannedOf: ({ id }: Category) => rows.get(id)?.plannedCents ?? 0,
  };
  for (const { key, members } of setup.common) {
    const add = (name: 'plannedCents' | 'nextCents', during: string, cents: number) => {
      for (const share of cents === 0 ? [] : shareAmong(setup, key, during, members, cents, weights)) {
        const row = rows.get(share.id);
        if (row) row[name] += share.cents;
      }
    };
    add('plannedCents', month, setup.ownIn(key, month));
    if (!setup.begins(key, addMonths(month, 1))) continue;
    // Whatever its parts begin with, together they have what it begins with itself.
    const ofParts = sumBy(members, ({ id }) => rows.get(id)?.nextCents ?? 0);
    add('nextCents', addMonths(month, 1), setup.rowOf(key, month).nextCents - ofParts);
  }
  return [...rows.values()];
}

/** What is to be written down of the months that have ended since. */
export async function readEnded(scope: Scope) {
  const setup = await readSetup(scope);
  const first = await readOpenMonth(scope, setup);
  const last = addMonths(startOfMonth(scope.today()), -1);
  if (first > last) return [];
  const spending = await readSpending(scope, [{ startDate: first, endDate: endOfMonth(last) }]);
  return listPeriods('month', first, last).flatMap((month) => writeMonth(setup, month, spending));
}

export const savePast = ({ db }: Scope, rows: PastMonth[]) =>
  inBatches(rows, (batch) =>
    db
      .insertInto('pastBudget')
      .values(batch)
      .onConflict((conflict) =>
        conflict.columns(['categoryId', 'month']).doUpdateSet(({ ref }) => ({
          plannedCents: ref('excluded.plannedCents'),
          goesOn: ref('excluded.goesOn'),
          isBeside: ref('excluded.isBeside'),
          nextCents: ref('excluded.nextCents'),
        })),
      )
      .execute(),
  );
