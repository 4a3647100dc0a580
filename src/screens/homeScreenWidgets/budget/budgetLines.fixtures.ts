/*
 * Budget lines for the stories of both layouts, one ordinary and one that strains the space. The
 * second takes over the type and the rollover of the first.
 */
import { CategoryGroupType } from '@common/generated/graphql';
import type { BudgetWidgetData } from './budgetLines';

/**
 * 850 less 612.4 is 237.6; the other 50 of what remains fits the rollover.
 */
export const GROCERIES: BudgetWidgetData = {
  categoryId: 'groceries',
  categoryName: 'Groceries',
  categoryIcon: '🛒',
  plannedCashFlowAmount: 850,
  actualAmount: 612.4,
  remainingAmount: 287.6,
  type: CategoryGroupType.EXPENSE,
  rolloverType: 'monthly',
};

/** A long name, and amounts of seven digits. */
export const LARGE_LINE: BudgetWidgetData = {
  ...GROCERIES,
  categoryName: 'Home improvement and garden maintenance',
  categoryIcon: '🏡',
  plannedCashFlowAmount: 1_250_000,
  actualAmount: 2_484_567,
  remainingAmount: -1_234_567,
};
