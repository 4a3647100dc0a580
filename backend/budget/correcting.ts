import { pick } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { endOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { savePast, writeMonth } from './monthEnd.ts';
import { followMonths } from './past.ts';
import { keyOf } from './plans.ts';
import { readSetup } from './setup.ts';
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

/** What of a month that is over follows each change of a budget. All else stays as it is written. */
const FOLLOWING = {
  plan: ['plannedCents'],
  rest: ['goesOn', 'nextCents'],
  fund: ['goesOn', 'nextCents', 'isBeside'],
} as const;

/**
 * Lets what is written of these months follow a change of a budget: of its plan, which its common budget shares anew, of where its
 * rest goes, or of whether it is a fund.
 */
export async function correctPast(scope: Scope, owner: Owner, months: string[], changed: keyof typeof FOLLOWING) {
  const [first, last] = [months[0], months.at(-1)];
  if (!first || !last) return;
  const setup = await readSetup(scope);
  const key = keyOf(owner);
  const concerned = changed === 'plan' ? (setup.keysOf(key).at(-1) ?? key) : key;
  const ids = setup.budgets.get(concerned)?.members.map(({ id }) => id) ?? [];
  const { rowOf, ...spending } = await followMonths(scope, setup, { first, last });
  for (const month of months) {
    const rows = writeMonth(setup, month, spending).filter(({ categoryId }) => ids.includes(categoryId));
    const corrected = rows.map((row) => ({
      ...row,
      ...rowOf(row.categoryId, month),
      ...pick(row, FOLLOWING[changed]),
    }));
    await savePast(scope, corrected);
    const begun = corrected.filter(({ categoryId, plannedCents, goesOn }) => {
      const before = rowOf(categoryId, month);
      return (before.plannedCents === 0 && plannedCents !== 0) || (!before.goesOn && goesOn);
    });
    await payForAll(
      scope,
      begun.map(({ categoryId }) => categoryId),
      month,
    );
  }
}
