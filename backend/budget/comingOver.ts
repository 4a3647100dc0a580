import { sumBy } from 'es-toolkit';
import type { Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { selectMatching } from '../transactions/filters.ts';
import { savePast } from './correcting.ts';
import { addFormerSpending } from './former.ts';
import { followMonths, NEVER, readLastWritten, readUnwritten, shareAmong } from './past.ts';
import { listSteps, saveOwn } from './planning.ts';
import { keyOf } from './plans.ts';
import { readRollovers, type Rollover } from './rollovers.ts';
import { readSetup } from './setup.ts';
import { MONTH, readBudgetFilter } from './spending.ts';
import type { Rest } from './tables.ts';

const readUnknown = (query: ReturnType<typeof selectMatching>) =>
  query
    .select(({ fn }) => ['categoryId', MONTH.as('month'), fn.sum<number>('cents').as('cents')])
    .where('wasUnknown', '=', true)
    .groupBy(['categoryId', 'month'])
    .execute();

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
    const months = listSteps(setup, [key, ...parts], first);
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
 * Earlier releases let a rollover begin anew wherever they kept a balance that had come to another sum. Now the months say what
 * was added there, and a fund's start is again what somebody entered. One that begins with nothing is a reset.
 */
async function joinRollovers(scope: Scope) {
  const { db } = scope;
  const setup = await readSetup(scope);
  const last = await readLastWritten(scope);
  const [first = last] = [...setup.rollovers.values()].map(([period]) => period?.startMonth ?? last).sort();
  const { stepsOf } = await followMonths(scope, setup, { first, last });
  const closings: { key: string; month: string }[] = [];
  for (const [key, periods] of setup.rollovers) {
    for (const [index, period] of periods.entries()) {
      const before = periods[index - 1];
      const month = addMonths(period.startMonth, -1);
      if (before?.endMonth !== period.startMonth || period.startingCents === 0 || month > last) continue;
      closings.push({ key, month });
      const { startMonth, startingCents } = before;
      Object.assign(period, { startMonth, startingCents });
      await db.deleteFrom('budgetRollover').where('id', '=', before.id).execute();
      await db.updateTable('budgetRollover').set({ startMonth, startingCents }).where('id', '=', period.id).execute();
    }
  }
  const after = await readSetup(scope);
  const rows = closings.flatMap(({ key, month }) =>
    (setup.budgets.get(key)?.members ?? []).flatMap(({ id }) => {
      const step = stepsOf(id).find((each) => each.month === month);
      if (step?.rest !== 'ends') return [];
      const { plannedCents, nextCents, leftCents } = step;
      return { categoryId: id, month, plannedCents, rest: after.restOf(id, month), nextCents: nextCents - leftCents };
    }),
  );
  await savePast(scope, rows);
}

/**
 * Common budgets rolled over for single months, where funds were no part of them by then. Now these funds go on there, and what
 * else was carried is shared.
 */
async function keepMonths(scope: Scope, periods: Rollover[]) {
  const setup = await readSetup(scope);
  const [first = ''] = periods.map(({ startMonth }) => startMonth).sort();
  const { stepsOf, rowOf } = await followMonths(scope, setup, { first, last: startOfMonth(scope.today()) });
  const rows = periods.flatMap((period) => {
    const { startMonth, startingCents } = period;
    const month = addMonths(startMonth, -1);
    const { key, members = [] } = setup.budgets.get(keyOf(period)) ?? { key: '' };
    const carriedBy = (id: string) => stepsOf(id).find((step) => step.month === startMonth)?.carriedCents ?? 0;
    const plannedOf = ({ id }: Category) => rowOf(id, month).plannedCents;
    const more = startingCents - sumBy(members, ({ id }) => carriedBy(id));
    const shares = shareAmong(setup, key, startMonth, members, more, { spentOf: plannedOf, plannedOf });
    return members.map(({ id }) => {
      const row = rowOf(id, month);
      const rest: Rest = row.rest === 'beside' ? 'goesOn' : row.rest;
      const share = shares.find((each) => each.id === id)?.cents ?? 0;
      return { ...row, categoryId: id, month, rest, nextCents: row.nextCents + share };
    });
  });
  await savePast(scope, rows);
}

/** Brings a household over from an earlier release, and writes down its past as it was told there. */
export async function comeOver(scope: Scope) {
  const { db } = scope;
  const former = db.updateTable('budgetAmount').set({ lender: '' }).where('lender', '=', 'former').returning('month');
  const [first] = (await former.execute()).map(({ month }) => month).sort();
  if (!first) return;
  await bringPlansOver(scope, first);
  const forMonths = [...(await readRollovers(scope)).values()]
    .filter((periods) => periods.every(({ categoryId, endMonth }) => !categoryId && endMonth))
    .flat();
  for (const { id } of forMonths) await db.deleteFrom('budgetRollover').where('id', '=', id).execute();
  await savePast(scope, await readUnwritten(scope, await readSetup(scope), NEVER));
  await joinRollovers(scope);
  await keepMonths(scope, forMonths);
}
