import type { Category } from '../categories/categories.ts';
import type { Amounts } from './amounts.ts';
import type { Budget } from './budget.ts';
import { isFlexible, listPlannable } from './plannable.ts';
import { FLEXIBLE_BUCKET, keyOf } from './plans.ts';

/** A month's budget of its own: a category's, that of a group budgeted as a whole, or the flexible one. */
export interface BudgetLine {
  kind: 'category' | 'group' | 'flexible';
  id: string;
  name: string;
  type: 'income' | 'expense';
  amounts: Amounts;
  /** Those whose money it sums up. */
  categories: Category[];
}

/**
 * Every budget of the first month that was read. What a category takes counts against the first one that lists it: with
 * a flexible budget, all flexible categories share that, and some also have a part of it to themselves.
 */
export function listLines({ groups, categories, byCategory, byGroup, isFlex, flexible }: Budget): BudgetLine[] {
  const own = listPlannable(groups, categories).flatMap(({ item, owner, members }): BudgetLine[] => {
    const { id, name, type } = item;
    const [amounts] = (owner.categoryId ? byCategory : byGroup).get(id) ?? [];
    if (!amounts || amounts.planned === null || type === 'transfer') return [];
    return [{ kind: owner.categoryId ? 'category' : 'group', id, name, type, amounts, categories: members }];
  });
  const [shared] = flexible;
  if (!isFlex || !shared) return own;
  const members = categories.filter(isFlexible);
  const id = keyOf(FLEXIBLE_BUCKET);
  return [
    ...own,
    { kind: 'flexible', id, name: 'Flexible budget', type: 'expense', amounts: shared, categories: members },
  ];
}
