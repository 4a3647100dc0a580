import { BudgetVariability } from '@common/generated/graphql';

const { FIXED, FLEXIBLE, NON_MONTHLY } = BudgetVariability;

export const DEFAULT_BUDGET_VARIABILITY_IF_UNSET = FLEXIBLE;

export const BUDGET_VARIABILITY_ORDER: Record<BudgetVariability, number> = {
  [FIXED]: 0,
  [FLEXIBLE]: 1,
  [NON_MONTHLY]: 2,
};

/** Summaries list the variabilities in the order of these entries. */
export const BUDGET_VARIABILITY_TO_TITLE_MAPPING: Record<BudgetVariability, string> = {
  [FIXED]: 'Fixed',
  [FLEXIBLE]: 'Flexible',
  [NON_MONTHLY]: 'Non-Monthly',
};

/** What has been planned by the end of each step of the set-up: fixed, then non-monthly, then flexible. */
export const BUDGET_VARIABILITY_STACK_MAPPING: Record<BudgetVariability, readonly BudgetVariability[]> = {
  [FIXED]: [FIXED],
  [NON_MONTHLY]: [FIXED, NON_MONTHLY],
  [FLEXIBLE]: [FIXED, NON_MONTHLY, FLEXIBLE],
};

/** The summary entry that carries the amount left to budget. */
export const EXCESS_BUDGET_TYPE = 'Excess';
export const SAVINGS_PLAN_SECTION_TYPE = 'savings';
export const DEBT_PAYDOWN_SECTION_TYPE = 'debt_paydown';

export const GOALS_SECTION_ID = 'goals';
export const GOALS_GROUP_ID = 'goal-contributions';
export const GOALS_SECTION_TITLE = 'Contributions';
export const GOALS_GROUP_TITLE = 'Goals';

export const SAVINGS_GOALS_SECTION_ID = 'savings-goals';
export const SAVINGS_GOALS_GROUP_ID = 'savings-goal-contributions';
export const SAVINGS_GOALS_SECTION_TITLE = 'Contributions';
export const SAVINGS_GOALS_GROUP_TITLE = 'Save Up Goals';
/** For when it stands beside "Pay down". */
export const SAVINGS_GOALS_GROUP_TITLE_SHORT = 'Save up';

export const DEBT_PAYDOWN_SECTION_ID = 'debt-paydown';
export const DEBT_PAYDOWN_GROUP_ID = 'debt-paydown-contributions';
export const DEBT_PAYDOWN_GROUP_TITLE = 'Pay down';
