import { DEBT_PAYDOWN_SECTION_TYPE, SAVINGS_PLAN_SECTION_TYPE } from '../../constants/budget';
import {
  BudgetVariability,
  CategoryGroupType,
  type BudgetRowAmountsFieldsFragment as MonthlyAmounts,
} from '../../generated/graphql';
import { isOverspent, roundBudgetAmount } from '../../rules/budgets';
import type { Maybe } from '../guards';
import { sumCurrencyAmounts } from '../money';

/** What a row or group of the budget has planned, spent and left in one month. */
export interface BudgetAmounts {
  budgeted?: Maybe<number>;
  actual?: Maybe<number>;
  /** What is left, rollover included. */
  available?: Maybe<number>;
  rollover?: Maybe<number>;
  /** Set while the rollover is on. */
  rolloverType?: Maybe<string>;
  /** What is planned for the month that follows. */
  nextBudgeted?: Maybe<number>;
  /** What of the actual amount no budget has paid. Below zero, more was paid than is listed. */
  offBudget?: Maybe<number>;
}

export type BudgetSectionType = CategoryGroupType | typeof SAVINGS_PLAN_SECTION_TYPE | typeof DEBT_PAYDOWN_SECTION_TYPE;
export type BudgetAmountType = BudgetSectionType | BudgetVariability;

const { INCOME, EXPENSE } = CategoryGroupType;

/** More than planned is good news in these, so nothing is ever "over". */
const GROWING_TYPES: readonly Maybe<string>[] = [INCOME, SAVINGS_PLAN_SECTION_TYPE, DEBT_PAYDOWN_SECTION_TYPE];
const SPENDING_TYPES: readonly Maybe<string>[] = [EXPENSE, ...Object.values(BudgetVariability)];

const GOAL_TYPES: readonly Maybe<string>[] = [SAVINGS_PLAN_SECTION_TYPE, DEBT_PAYDOWN_SECTION_TYPE];

export const toBudgetAmounts = (month: Omit<MonthlyAmounts, 'month' | '__typename'>): BudgetAmounts => ({
  budgeted: month.plannedCashFlowAmount,
  actual: month.actualAmount,
  available: month.remainingAmount,
  rollover: month.previousMonthRolloverAmount,
  rolloverType: month.rolloverType,
  nextBudgeted: month.nextPlannedAmount,
  offBudget: month.offBudgetAmount,
});

/** In whole dollars. Nothing counts as 0. */
export const formatBudgetAmount = (amount: Maybe<number>) => roundBudgetAmount(amount ?? 0);

export const sumBudgetAmountFields = (list: readonly Maybe<BudgetAmounts>[]): BudgetAmounts => ({
  budgeted: sumCurrencyAmounts(list.map((amounts) => amounts?.budgeted)),
  actual: sumCurrencyAmounts(list.map((amounts) => amounts?.actual)),
  available: sumCurrencyAmounts(list.map((amounts) => amounts?.available)),
  rollover: sumCurrencyAmounts(list.map((amounts) => amounts?.rollover)),
  rolloverType: null,
});

export const getBudgetedAmountWithRollover = (budgeted: Maybe<number>, rollover: Maybe<number>) =>
  (budgeted ?? 0) + (rollover ?? 0);

export function getAvailableDisplayAmount(amount: Maybe<number>, type: Maybe<BudgetAmountType>) {
  const rounded = formatBudgetAmount(amount);
  return GROWING_TYPES.includes(type) ? Math.max(rounded, 0) : rounded;
}

const getRemainingAmount = ({ available, budgeted, actual }: BudgetAmounts) =>
  available ?? (budgeted ?? 0) - (actual ?? 0);

export const getColorForRemainingAmount = (amounts: BudgetAmounts, type: Maybe<BudgetAmountType>) =>
  type === EXPENSE && isOverspent(getRemainingAmount(amounts))
    ? ('progress.danger' as const)
    : ('progress.success' as const);

/** How full a bar is. Above 1 when more was spent than planned. */
export function getDisplayProgressPercent(actual: number, budgeted: number) {
  if (budgeted === 0) return 0;
  if (actual * budgeted < 0) return budgeted > 0 ? 0 : 1;
  return actual / budgeted;
}

/** `isOverTick` colours the part of a bar beyond its tick. */
export function getProgressBarColorForBudget(amount: number, type: BudgetAmountType, isOverTick = false) {
  if (amount < 0 && SPENDING_TYPES.includes(type)) return 'progress.danger';
  if (isOverTick) return 'progress.warning';
  return type === SAVINGS_PLAN_SECTION_TYPE ? 'progress.info' : 'progress.success';
}

export function getRemainingTextColor(type: BudgetAmountType, amount: number, isOver: boolean) {
  if (GOAL_TYPES.includes(type)) return 'content.info';
  if (isOver) return amount < 0 ? 'content.danger' : 'content.warning';
  return amount > 0 ? 'content.success' : 'content.secondary';
}

/** What follows the actual amount: "$40 spent". */
export function getGroupTypeActualAmountLabel(type: BudgetAmountType) {
  if (type === INCOME) return 'earned';
  if (SPENDING_TYPES.includes(type)) return 'spent';
  return type === DEBT_PAYDOWN_SECTION_TYPE ? 'paid down' : 'contributed';
}

/** What fills a group's bar; 0 when there is nothing to measure. */
export const getGroupProgressBarMax = ({ actual, budgeted, rollover }: BudgetAmounts) =>
  (actual ?? 0) < 0 ? 0 : Math.max(getBudgetedAmountWithRollover(budgeted, rollover), 0);
