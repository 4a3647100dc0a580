import { isEqual, sumBy } from 'es-toolkit';
import { isWithinRollover } from '../../common/rules/rollovers.ts';
import type { Category } from '../categories/categories.ts';
import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { addMonths, endOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { followMonths, readLastWritten, shareAmong, type PastMonth } from './past.ts';
import { keyOf } from './plans.ts';
import type { Rollover } from './rollovers.ts';
import { readSetup, type Setup } from './setup.ts';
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

/** The categories whose money a budget sums up. */
export const membersOf = ({ common, categories }: Setup, key: string) =>
  common.find((budget) => budget.key === key)?.members ?? categories.filter(({ id }) => id === key);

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
  const lastWritten = await readLastWritten(scope);
  const last = endMonth < lastWritten ? endMonth : lastWritten;
  if (startMonth > last) return;
  const setup = await readSetup(scope);
  const key = keyOf(owner);
  const members = membersOf(setup, key);
  const whole = membersOf(setup, setup.keysOf(key).at(-1) ?? key);
  const others = whole.filter((category) => !members.includes(category));
  const only = whole.map(({ id }) => id);
  const { rowOf, actualIn } = await followMonths(scope, setup, { first: startMonth, last, only });
  const plannedIn = (some: Category[], month: string) => sumBy(some, ({ id }) => rowOf(id, month).plannedCents);

  const rows = listPeriods('month', startMonth, last).flatMap((month) => {
    const more = cents - plannedIn(members, month);
    const weights = {
      spentOf: (category: Category) => actualIn([category], month),
      plannedOf: (category: Category) => plannedIn([category], month),
    };
    const shares = [
      ...shareAmong(setup, month, members, more, weights),
      // Nobody is left with less than nothing.
      ...shareAmong(setup, month, others, -Math.min(more, Math.max(0, plannedIn(others, month))), weights),
    ];
    return shares.map((share) => {
      const row = rowOf(share.id, month);
      return { ...row, categoryId: share.id, month, plannedCents: row.plannedCents + share.cents };
    });
  });
  await savePast(scope, rows);
  for (const month of listPeriods('month', startMonth, last)) {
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
  if (start > last) return;
  const months = listPeriods('month', start, last).filter(
    (month) => !isEqual(readPeriods(before, month), readPeriods(after, month)),
  );
  if (months.length === 0) return;
  const setup = await readSetup(scope);
  const members = membersOf(setup, keyOf(owner));
  const only = members.map(({ id }) => id);
  const { rowOf } = await followMonths(scope, setup, { first: last, last, only });
  const rows = months.flatMap((month) => {
    const { nextCents } = readPeriods(after, month);
    const plannedOf = ({ id }: Category) => rowOf(id, month).plannedCents;
    const given = shareAmong(setup, addMonths(month, 1), members, nextCents, { spentOf: plannedOf, plannedOf });
    const shares = new Map(given.map(({ id, cents }) => [id, cents]));
    return members.map(({ id }) => {
      const own = { rest: setup.restOf(id, month), nextCents: shares.get(id) ?? 0 };
      return { ...rowOf(id, month), categoryId: id, month, ...own };
    });
  });
  await savePast(scope, rows);
  const since = months.find((month) => readPeriods(after, month).goesOn);
  if (since) await payForAll(scope, members, since, endOfMonth(last));
}
