import { isEqual, sumBy } from 'es-toolkit';
import { isWithinRollover } from '../../common/rules/rollovers.ts';
import type { Category } from '../categories/categories.ts';
import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { addMonths, endOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { followMonths, readLastWritten, shareAmong, writeMonth, type PastMonth } from './past.ts';
import { keyOf } from './plans.ts';
import type { Rollover } from './rollovers.ts';
import { readSetup } from './setup.ts';
import type { Owner } from './tables.ts';

export const savePast = ({ db }: Scope, rows: PastMonth[]) =>
  inBatches(rows, (batch) =>
    db
      .insertInto('pastBudget')
      .values(batch)
      .onConflict((conflict) =>
        conflict.columns(['categoryId', 'month']).doUpdateSet(({ ref }) => ({
          plannedCents: ref('excluded.plannedCents'),
          rest: ref('excluded.rest'),
          nextCents: ref('excluded.nextCents'),
        })),
      )
      .execute(),
  );

/** From this month on, a budget pays for all that is listed there, also for what came later with a first history. */
const payForAll = ({ db }: Scope, members: Category[], startDate: string, endDate: string) =>
  db
    .updateTable('transaction')
    .set({ wasUnknown: false })
    .where('wasUnknown', '=', true)
    .where(
      isAmong(
        'categoryId',
        members.map(({ id }) => id),
      ),
    )
    .where('date', '>=', startDate)
    .where('date', '<=', endDate)
    .execute();

/** Changes what was planned in months that are over. What such a budget is only a part of keeps its own sum. */
export async function planPast(scope: Scope, owner: Owner, cents: number, startMonth: string, endMonth: string) {
  const last = [endMonth, await readLastWritten(scope)].sort()[0] ?? endMonth;
  if (startMonth > last) return;
  const setup = await readSetup(scope);
  const key = keyOf(owner);
  const whole = setup.keysOf(key).at(-1) ?? key;
  const members = setup.budgets.get(key)?.members ?? [];
  const others = setup.budgets.get(whole)?.members.filter((category) => !members.includes(category)) ?? [];
  const { rowOf, actualIn } = await followMonths(scope, setup, { first: startMonth, last });
  const plannedIn = (some: Category[], month: string) => sumBy(some, ({ id }) => rowOf(id, month).plannedCents);

  const months = listPeriods('month', startMonth, last);
  const rows = months.flatMap((month) => {
    const weights = {
      spentOf: (category: Category) => actualIn([category], month),
      plannedOf: (category: Category) => plannedIn([category], month),
    };
    const more = cents - plannedIn(members, month);
    // Nobody is left with less than nothing.
    const taken = Math.min(more, Math.max(0, plannedIn(others, month)));
    return [
      ...shareAmong(setup, key, month, members, more, weights),
      ...shareAmong(setup, whole, month, others, -taken, weights),
    ].map((share) => {
      const row = rowOf(share.id, month);
      return { ...row, categoryId: share.id, month, plannedCents: row.plannedCents + share.cents };
    });
  });
  await savePast(scope, rows);
  for (const month of months) {
    if (plannedIn(members, month) === 0) await payForAll(scope, members, month, endOfMonth(month));
  }
}

/** What an owner's rollovers say of a month: whether its rest goes on, and with what the next one begins anew. */
function readPeriods(periods: Rollover[], month: string) {
  const next = addMonths(month, 1);
  const period = periods.find((each) => isWithinRollover(each, next));
  return {
    goesOn: !!period && period.startMonth <= month,
    nextCents: period?.startMonth === next ? period.startingCents : 0,
  };
}

/** Lets the months that are over follow a change of somebody's rollover, where that says something else of them now. */
export async function followRollover(scope: Scope, owner: Owner, before: Rollover[], after: Rollover[]) {
  const last = await readLastWritten(scope);
  const [start = last] = [...before, ...after].map(({ startMonth }) => addMonths(startMonth, -1)).sort();
  const months = (start > last ? [] : listPeriods('month', start, last)).filter(
    (month) => !isEqual(readPeriods(before, month), readPeriods(after, month)),
  );
  if (months.length === 0) return;
  const setup = await readSetup(scope);
  const members = setup.budgets.get(keyOf(owner))?.members ?? [];
  const { rowOf, ...spending } = await followMonths(scope, setup, { first: start, last });
  const rows = months.flatMap((month) =>
    writeMonth(setup, month, spending)
      .filter(({ categoryId }) => members.some(({ id }) => id === categoryId))
      .map((row) => ({ ...row, plannedCents: rowOf(row.categoryId, month).plannedCents })),
  );
  await savePast(scope, rows);
  const since = months.find((month) => readPeriods(after, month).goesOn);
  if (since) await payForAll(scope, members, since, endOfMonth(last));
}
