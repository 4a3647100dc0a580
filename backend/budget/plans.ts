import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import type { Owner } from './tables.ts';

export const FLEXIBLE_BUCKET: Owner = { categoryId: null, categoryGroupId: null };

export const ownerOfCategory = (categoryId: string): Owner => ({ categoryId, categoryGroupId: null });
export const ownerOfGroup = (categoryGroupId: string): Owner => ({ categoryId: null, categoryGroupId });

/** One text for each owner, to find its rows by. */
export const keyOf = ({ categoryId, categoryGroupId }: Owner) => categoryId ?? categoryGroupId ?? 'flexible';

export type PlannedAmount = Row<'budgetAmount'>;

export const readPlannedAmounts = async ({ db }: Scope) =>
  Map.groupBy(await db.selectFrom('budgetAmount').selectAll().orderBy('month').execute(), keyOf);

export const findAmount = (amounts: PlannedAmount[], month: string) =>
  amounts.find((amount) => amount.month === month && !amount.isOnwards) ??
  amounts.findLast((amount) => amount.month <= month && amount.isOnwards);

const netOf = ({ cents, goneCents = 0 }: Pick<Step, 'cents' | 'goneCents'>) =>
  goneCents > 0 ? Math.max(0, cents - goneCents) : cents;

/** What one owner's amounts, in the order of their months, plan for a month. */
export function plannedIn(amounts: PlannedAmount[], month: string) {
  const amount = findAmount(amounts, month);
  return amount ? netOf(amount) : 0;
}

/** What a month's plan is lower by, since its spending is no longer known. Comes back with that. */
export function goneIn(amounts: PlannedAmount[], month: string) {
  const { cents, goneCents } = findAmount(amounts, month) ?? { cents: 0, goneCents: 0 };
  return Math.min(goneCents, Math.max(0, cents));
}

/** What is planned from a month on, until the next step. */
export interface Step {
  month: string;
  cents: number;
  /**
   * What is no longer known of this month's spending, for this month alone. Refunds that have gone are below zero: they change
   * no plan, but must cancel out when they come back.
   */
  goneCents?: number;
}

export function plannedInSteps(steps: Step[], month: string) {
  const step = steps.findLast((each) => each.month <= month);
  return step ? netOf(step.month === month ? step : { cents: step.cents }) : 0;
}

function toRows(owner: Owner, steps: Step[]) {
  let last = 0;
  return steps.flatMap(({ month, cents, goneCents = 0 }) => {
    if (goneCents !== 0) return [{ ...owner, month, cents, goneCents, isOnwards: false }];
    if (cents === last) return [];
    last = cents;
    return [{ ...owner, month, cents, goneCents, isOnwards: true }];
  });
}

/** Writes the whole plans of some owners anew, in steps by their months. None leaves an owner without a plan. */
export async function savePlans({ db }: Scope, plans: { owner: Owner; steps: Step[] }[]) {
  const owners = plans.map(({ owner }) => owner);
  for (const column of ['categoryId', 'categoryGroupId'] as const) {
    const ids = owners.flatMap((owner) => owner[column] ?? []);
    await inBatches(ids, (batch) => db.deleteFrom('budgetAmount').where(isAmong(column, batch)).execute());
  }
  if (owners.some((owner) => keyOf(owner) === keyOf(FLEXIBLE_BUCKET))) {
    await db.deleteFrom('budgetAmount').where('categoryId', 'is', null).where('categoryGroupId', 'is', null).execute();
  }
  await insertMany(
    db,
    'budgetAmount',
    plans.flatMap(({ owner, steps }) => toRows(owner, steps)),
  );
}

const selectOwn = ({ categoryId, categoryGroupId }: Owner) =>
  [
    ['categoryId', 'is', categoryId],
    ['categoryGroupId', 'is', categoryGroupId],
  ] as const;

/** Plans a month, or with `toFuture` every month from it on, whatever those had. */
export async function plan({ db }: Scope, owner: Owner, month: string, cents: number, { toFuture = false } = {}) {
  const [isCategory, isGroup] = selectOwn(owner);
  await db
    .deleteFrom('budgetAmount')
    .where(...isCategory)
    .where(...isGroup)
    .where((eb) =>
      toFuture ? eb('month', '>=', month) : eb.and([eb('month', '=', month), eb('isOnwards', '=', false)]),
    )
    .execute();
  await db
    .insertInto('budgetAmount')
    .values({ ...owner, month, isOnwards: toFuture, cents })
    .execute();
}
