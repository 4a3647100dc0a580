import type { Scope } from '../frame/context.ts';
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

/** What one owner's amounts, in the order of their months, plan for a month. */
export const plannedIn = (amounts: PlannedAmount[], month: string) =>
  (
    amounts.find((amount) => amount.month === month && !amount.isOnwards) ??
    amounts.findLast((amount) => amount.month <= month && amount.isOnwards)
  )?.cents ?? 0;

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
