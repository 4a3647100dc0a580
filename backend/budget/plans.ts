import type { Scope } from '../frame/context.ts';
import type { Owner } from './tables.ts';

export const FLEXIBLE_BUCKET: Owner = { categoryId: null, categoryGroupId: null };

export const ownerOfCategory = (categoryId: string): Owner => ({ categoryId, categoryGroupId: null });
export const ownerOfGroup = (categoryGroupId: string): Owner => ({ categoryId: null, categoryGroupId });

/** One text for each owner, to find its rows by. */
export const keyOf = ({ categoryId, categoryGroupId }: Owner) => categoryId ?? categoryGroupId ?? 'flexible';

/** The key of what a category has for as long as a common budget has ended. */
export const keyOfLoan = (lender: string, categoryId: string) => `${lender} ${categoryId}`;

export const readPlannedAmounts = async ({ db }: Scope) =>
  Map.groupBy(await db.selectFrom('budgetAmount').selectAll().orderBy('month').execute(), (amount) =>
    amount.lender ? keyOfLoan(amount.lender, keyOf(amount)) : keyOf(amount),
  );
