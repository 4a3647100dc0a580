import type { Scope } from '../frame/context.ts';
import type { Row } from '../frame/tables.ts';
import type { Owner } from './tables.ts';

export const FLEXIBLE_BUCKET: Owner = { categoryId: null, categoryGroupId: null };

export const ownerOfCategory = (categoryId: string): Owner => ({ categoryId, categoryGroupId: null });
export const ownerOfGroup = (categoryGroupId: string): Owner => ({ categoryId: null, categoryGroupId });

/** One text for each owner, to find its rows by. */
export const keyOf = ({ categoryId, categoryGroupId }: Owner) => categoryId ?? categoryGroupId ?? 'flexible';

export type PlannedAmount = Row<'budgetAmount'>;

/** The key of what a category has for as long as a common budget has ended. */
export const keyOfLoan = (lender: string, categoryId: string) => `${lender} ${categoryId}`;

export const readPlannedAmounts = async ({ db }: Scope) =>
  Map.groupBy(await db.selectFrom('budgetAmount').selectAll().orderBy('month').execute(), (amount) =>
    amount.lender ? keyOfLoan(amount.lender, keyOf(amount)) : keyOf(amount),
  );

const findAmount = (amounts: PlannedAmount[], month: string) =>
  amounts.find((amount) => amount.month === month && !amount.isOnwards) ??
  amounts.findLast((amount) => amount.month <= month && amount.isOnwards);

/** What one owner's amounts, in the order of their months, plan for a month. */
export const plannedIn = (amounts: PlannedAmount[], month: string) => findAmount(amounts, month)?.cents ?? 0;
