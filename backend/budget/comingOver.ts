import { sortBy, sumBy } from 'es-toolkit';
import type { Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { addMonths } from '../frame/months.ts';
import { selectMatching } from '../transactions/filters.ts';
import { addFormerSpending } from './former.ts';
import { readEnded, savePast, shareAmong } from './monthEnd.ts';
import { followMonths, type PastMonth } from './past.ts';
import { listStepsOf, saveOwn } from './planning.ts';
import { keyOf } from './plans.ts';
import { readRollovers, type Rollover } from './rollovers.ts';
import { readSetup } from './setup.ts';
import { readBudgetFilter, sumByMonth } from './spending.ts';

const readUnknown = (query: ReturnType<typeof selectMatching>) => sumByMonth(query.where('wasUnknown', '=', true));

/**
 * Until then, a common budget's amount was all that it had, and plans were lower by spending that had gone. Now the first is a
 * rest, and the second stays paid.
 */
async function bringPlansOver(scope: Scope, first: string) {
  const { db } = scope;
  const setup = await readSetup(scope);
  const gone = await db.deleteFrom('budgetAmount').where('lender', '=', 'gone').returningAll().execute();
  const cleared = await readUnknown(db.selectFrom('transaction').where('hasSplits', '=', false));
  const goneIn = (key: string, month: string) =>
    gone.find((amount) => keyOf(amount) === key && amount.month === month)?.cents ?? 0;
  const clearedIn = (id: string, month: string) =>
    -(cleared.find((row) => row.categoryId === id && row.month === month)?.cents ?? 0);

  const paid = gone.flatMap((amount) => {
    const { month } = amount;
    const key = keyOf(amount);
    const members = setup.keysOf(key).length === 1 ? (setup.budgets.get(key)?.members ?? []) : [];
    return members.map(({ id, type }) => {
      const cents = id === key ? amount.cents : Math.max(goneIn(id, month), clearedIn(id, month));
      return { key, categoryId: id, month, cents: type === 'expense' ? -cents : cents };
    });
  });
  for (const { key, owner, parts } of setup.common) {
    const months = listStepsOf(setup, [key, ...parts], first);
    await saveOwn(scope, owner, months, (month) => {
      const ofParts = sumBy(parts, (part) => setup.ownIn(part, month));
      const known = paid.filter((row) => row.key === key && row.month === month);
      const lack = known.length > 0 ? goneIn(key, month) - Math.abs(sumBy(known, ({ cents }) => cents)) : 0;
      return setup.ownIn(key, month) - ofParts - lack;
    });
  }

  // What a bank or a file brought of earlier months did count.
  const counted = await readUnknown(selectMatching(scope, await readBudgetFilter(scope)));
  const rows = [...paid, ...counted].map(({ categoryId, month, cents }) => ({ categoryId, month, cents, source: '' }));
  await addFormerSpending(scope, rows);
}

/**
 * Earlier releases let a rollover begin anew, or a common budget roll over for single months, wherever they kept a balance that
 * had come to another sum. Takes these periods out, so that a fund's start is again what somebody entered, and gives them.
 */
async function takeOutClosings(scope: Scope) {
  const { db, today } = scope;
  const closings: Rollover[] = [];
  for (const periods of (await readRollovers(scope)).values()) {
    const isForMonths = periods.every(({ categoryId, endMonth }) => !categoryId && endMonth);
    let before: Rollover | undefined;
    for (const period of periods) {
      const { id, startMonth, startingCents } = period;
      // One that begins with nothing is a reset.
      const isAnew = before?.endMonth === startMonth && startingCents !== 0 && startMonth <= today();
      if (isForMonths || isAnew) closings.push(period);
      if (isForMonths) await db.deleteFrom('budgetRollover').where('id', '=', id).execute();
      else if (before && isAnew) {
        const start = { startMonth: before.startMonth, startingCents: before.startingCents };
        await db.deleteFrom('budgetRollover').where('id', '=', before.id).execute();
        await db.updateTable('budgetRollover').set(start).where('id', '=', id).execute();
        before = { ...period, ...start };
        continue;
      }
      before = period;
    }
  }
  return sortBy(closings, ['startMonth', (period) => (period.categoryId ? 0 : 1)]);
}

/** Lets a budget begin a month with what it had there. The month before says what was added. */
async function keepBalance(scope: Scope, closing: Rollover) {
  const { startMonth, startingCents } = closing;
  const month = addMonths(startMonth, -1);
  const setup = await readSetup(scope);
  const { key, members = [] } = setup.budgets.get(keyOf(closing)) ?? { key: '' };
  const only = members.map(({ id }) => id);
  const { openMonth, stepsOf, rowOf } = await followMonths(scope, setup, { first: startMonth, last: startMonth, only });
  const more = startingCents - sumBy(only, (id) => stepsOf(id).at(-1)?.carriedCents ?? 0);
  const plannedOf = ({ id }: Category) => rowOf(id, month).plannedCents;
  const shares = shareAmong(setup, key, startMonth, members, more, { spentOf: plannedOf, plannedOf });
  const rows = only.flatMap((id): PastMonth[] => {
    const [before, row] = [rowOf(id, month), rowOf(id, startMonth)];
    const nextCents = before.nextCents + (shares.find((each) => each.id === id)?.cents ?? 0);
    // Funds that are beside a common budget by now were a part of it there.
    const wasPart = key !== id && row.isBeside && startMonth < openMonth;
    return [
      { ...before, categoryId: id, month, nextCents },
      ...(wasPart ? [{ ...row, categoryId: id, month: startMonth, isBeside: false }] : []),
    ];
  });
  await savePast(scope, rows);
}

/** Brings a household over from an earlier release, if it comes from one, and writes down its past as it was told there. */
export async function comeOver(scope: Scope) {
  const { db } = scope;
  // Nor may this write where there is nothing to bring over.
  const former = db.selectFrom('budgetAmount').select('month').where('lender', '=', 'former').orderBy('month').limit(1);
  const { month } = (await former.executeTakeFirst()) ?? {};
  if (!month) return;
  await db.updateTable('budgetAmount').set({ lender: '' }).where('lender', '=', 'former').execute();
  await bringPlansOver(scope, month);
  const closings = await takeOutClosings(scope);
  await savePast(scope, await readEnded(scope));
  for (const closing of closings) await keepBalance(scope, closing);
}
