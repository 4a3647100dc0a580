import { uniq } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { addMonths } from '../frame/months.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { correctPast } from './correcting.ts';
import { readLastWritten } from './past.ts';
import { keyOf } from './plans.ts';
import { readSetup, type Setup } from './setup.ts';
import type { Owner } from './tables.ts';

const LAST_MONTH = '9999-12-01';

/** The months from this one on in which any of these plans becomes another. */
export const listSteps = ({ plans }: Setup, keys: string[], start: string) =>
  uniq([start, ...keys.flatMap((key) => (plans.get(key) ?? []).flatMap(({ month }) => [month, addMonths(month, 1)]))])
    .filter((month) => month >= start)
    .sort();

/** Writes an owner's own amounts anew from the first of these months on, or for that month alone. */
export async function saveOwn(
  { db }: Scope,
  { categoryId, categoryGroupId }: Owner,
  months: string[],
  ownIn: (month: string) => number,
  isOnwards = true,
) {
  const [start = LAST_MONTH] = months;
  await db
    .deleteFrom('budgetAmount')
    .where('categoryId', 'is', categoryId)
    .where('categoryGroupId', 'is', categoryGroupId)
    .where('lender', '=', '')
    .where((eb) => (isOnwards ? eb('month', '>=', start) : eb.and({ month: start, isOnwards: false })))
    .execute();
  const steps = months.map((month) => ({
    categoryId,
    categoryGroupId,
    month,
    isOnwards,
    cents: ownIn(month),
  }));
  await insertMany(
    db,
    'budgetAmount',
    steps.filter(({ cents }, index) => index === 0 || cents !== steps[index - 1]?.cents),
  );
}

/**
 * Plans a month, or with `toFuture` every month from it on, whatever those had. Of a common budget, that changes the rest which
 * belongs to none of its parts, and so does what is planned for one of them.
 */
export async function plan(
  scope: Scope,
  owner: Owner,
  month: string,
  cents: number,
  { toFuture = false }: { toFuture?: boolean } = {},
) {
  const setup = await readSetup(scope);
  const key = keyOf(owner);
  const parts = setup.budgets.get(key)?.parts ?? [];
  const whole = setup.common.find((budget) => budget.parts.includes(key));
  const months = toFuture ? listSteps(setup, [key, ...parts, whole?.key ?? key], month) : [month];
  const moreIn = (each: string) => cents - setup.plannedIn(key, each);
  await saveOwn(scope, owner, months, (each) => setup.ownIn(key, each) + moreIn(each), toFuture);
  if (whole) await saveOwn(scope, whole.owner, months, (each) => setup.ownIn(whole.key, each) - moreIn(each), toFuture);
  const lastWritten = await readLastWritten(scope);
  if (month > lastWritten) return;
  await correctPast(scope, owner, toFuture ? listPeriods('month', month, lastWritten) : [month], 'plan');
}
