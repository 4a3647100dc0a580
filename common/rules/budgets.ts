interface BudgetItem {
  isFlexBudgeting: boolean;
  budgetVariability: string | null | undefined;
  /** What is planned for it alone. */
  planned: number | null | undefined;
  rolloverType: string | null | undefined;
}

/**
 * Whether what a category takes, or a group that is budgeted as a whole, counts against the flexible budget alone. That is
 * one for all that is flexible; only a plan or a fund of its own makes a part of it a budget by itself.
 */
export const sharesFlexibleBudget = ({ isFlexBudgeting, budgetVariability, planned, rolloverType }: BudgetItem) =>
  isFlexBudgeting && budgetVariability === 'flexible' && !planned && !rolloverType;

/** What a budget has or lacks is shown in whole dollars. Halves go up: 2.5 is 3, and -2.5 is -2. */
export const roundBudgetAmount = (dollars: number) => Math.round(dollars) + 0;

/** Whether a budget with so much left reads as overspent. */
export const isOverspent = (remaining: number) => roundBudgetAmount(remaining) < 0;
