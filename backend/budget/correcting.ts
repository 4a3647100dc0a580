import { pick } from 'es-toolkit';
import type { Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { endOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { savePast, shareAmong, writeMonth } from './monthEnd.ts';
import { followMonths } from './past.ts';
import { keyOf } from './plans.ts';
import { readSetup, type Setup } from './setup.ts';
import type { Owner } from './tables.ts';

/** Whatever is listed in such a month counts from now on, also what came later with a first history. */
const payForAll = ({ db }: Scope, categoryIds: string[], month: string) =>
  db
    .updateTable('transaction')
    .set({ wasUnknown: false })
    .where('wasUnknown', '=', true)
    .where(isAmong('categoryId', categoryIds))
    .where('date', '>=', month)
    .where('date', '<=', endOfMonth(month))
    .execute();

/**
 * Lets what is written of these months follow a new plan: by how much it differs from what was shown. Where several share a budget,
 * the others give that, so that their sum stays.
 */
export async function correctPlan(scope: Scope, setup: Setup, key: string, months: string[], cents: number) {
  const [first, last] = [months[0], months.at(-1)];
  const { members = [] } = setup.budgets.get(key) ?? {};
  const payer = setup.budgets.get(setup.keysOf(key).at(-1) ?? key);
  if (!first || !last || !payer || members.length === 0) return;
  const others = payer.members.filter((category) => !members.includes(category));
  const ids = payer.members.map(({ id }) => id);
  const { stepsOf, shownOf, rowOf, actualIn } = await followMonths(scope, setup, { first, last, only: ids });
  for (const month of months) {
    const weights = {
      spentOf: (category: Category) => actualIn([category], month),
      plannedOf: ({ id }: Category) => rowOf(id, month).plannedCents,
    };
    const step = stepsOf(key).find((each) => each.month === month);
    const more = cents - (step ? shownOf(key, step) : 0);
    if (more === 0) continue;
    const shares = [
      ...shareAmong(setup, key, month, members, more, weights),
      ...shareAmong(setup, payer.key, month, others, -more, weights),
    ];
    // What parts of one budget give each other was planned for this month alone, unless it is for a fund.
    const isAlone = setup.isAlone(key, month);
    const rows = shares.map(({ id, cents: share }) => {
      const { plannedCents, goesOn, isBeside, nextCents } = rowOf(id, month);
      const rest = isAlone || !goesOn ? 0 : share;
      const amounts = { plannedCents: plannedCents + share, nextCents: nextCents - rest };
      return { categoryId: id, month, goesOn, isBeside, ...amounts };
    });
    const isFirst = payer.members.every((category) => weights.plannedOf(category) === 0);
    await savePast(scope, rows);
    if (isFirst) await payForAll(scope, ids, month);
  }
}

/** What of a month that is over follows each change of a fund. All else stays as it is written. */
const FOLLOWING = {
  rest: ['goesOn', 'nextCents'],
  fund: ['goesOn', 'nextCents', 'isBeside'],
} as const;

/** Lets what is written of these months follow a change of where a budget's rest goes, or of whether it is a fund. */
export async function correctFund(scope: Scope, owner: Owner, months: string[], changed: keyof typeof FOLLOWING) {
  const [first, last] = [months[0], months.at(-1)];
  if (!first || !last) return;
  const setup = await readSetup(scope);
  const ids = setup.budgets.get(keyOf(owner))?.members.map(({ id }) => id) ?? [];
  const { rowOf, ...spending } = await followMonths(scope, setup, { first, last });
  for (const month of months) {
    const rows = writeMonth(setup, month, spending).filter(({ categoryId }) => ids.includes(categoryId));
    const corrected = rows.map((row) => ({
      ...row,
      ...rowOf(row.categoryId, month),
      ...pick(row, FOLLOWING[changed]),
    }));
    await savePast(scope, corrected);
    const begun = corrected.filter(({ categoryId, goesOn }) => goesOn && !rowOf(categoryId, month).goesOn);
    await payForAll(
      scope,
      begun.map(({ categoryId }) => categoryId),
      month,
    );
  }
}
