/*
 * Turns a month's planning data into a list of sections, and reads single amounts back out of such
 * a list. `budgetSummaryAdapter` looks up the month's totals, sums goals and debts from their own
 * lists, and ends with what is left after all of them. The finders pick sections by type, not by
 * position, and accept a summary that isn't there yet. The set-up rows are built on those finders.
 */
import { sumBy } from 'es-toolkit';
import type { DateTime } from 'luxon';
import {
  BUDGET_VARIABILITY_STACK_MAPPING,
  BUDGET_VARIABILITY_TO_TITLE_MAPPING,
  DEBT_PAYDOWN_GROUP_TITLE,
  DEBT_PAYDOWN_SECTION_TYPE,
  EXCESS_BUDGET_TYPE,
  GOALS_GROUP_TITLE,
  SAVINGS_GOALS_GROUP_TITLE,
  SAVINGS_GOALS_GROUP_TITLE_SHORT,
  SAVINGS_PLAN_SECTION_TYPE,
} from '../../constants/budget';
import {
  BudgetSystem,
  BudgetVariability,
  CategoryGroupType,
  type BudgetDataTotalsByMonthFieldsFragment as BudgetTotals,
  type Common_GetJointPlanningDataQuery as PlanningData,
} from '../../generated/graphql';
import { toISODate } from '../dates';
import { filterOutGoalsArchivedBeforeDate, isGoalActiveAtDate } from '../savingsGoals/goalsOfMonth';
import type { Maybe } from '../guards';
import { formatBudgetAmount as round, type BudgetAmounts, type BudgetSectionType } from './amounts';
import { getDebtPaydownAmounts, getGoalsV2Amounts, getSavingsGoalAmounts } from './goalAmounts';

export interface BudgetTotal {
  name: string;
  budgeted: number;
  actual: number;
  remaining: number;
  /**
   * Absent for goals and debts, whose sums carry no rollover.
   */
  rollover?: number;
  /** See `BudgetAmounts`. */
  offBudget?: number;
}

type BudgetVariabilitySummary = BudgetTotal & { type: BudgetVariability };

export interface BudgetTotalSection extends BudgetTotal {
  type: BudgetSectionType;
  /** Of income and expenses, by the group's id. */
  categoryGroups?: Record<string, BudgetTotal>;
  /** Of a flexible budget's expenses: fixed, flexible, non-monthly. */
  budgetVariabilities?: BudgetVariabilitySummary[];
}

/** What is left to budget. It isn't rounded yet: see `getExcessAmount`. */
interface BudgetExcess {
  name: '';
  type: typeof EXCESS_BUDGET_TYPE;
  budgeted: number;
}

/**
 * `type` tells the two apart. The excess has no actual or remaining amount, so narrow by type
 * before reading those.
 */
export type BudgetSummarySection = BudgetTotalSection | BudgetExcess;

export type BudgetFlags = { isSavingsGoalsEnabled?: boolean; isDebtPaydownInBudgetEnabled?: boolean };

type SummaryOptions = BudgetFlags & { data: PlanningData; date: DateTime };

const { FIXED, FLEXIBLE, NON_MONTHLY } = BudgetVariability;

export const getSavingsGoalsGroupTitle = (isDebtPaydownInBudgetEnabled = false) =>
  isDebtPaydownInBudgetEnabled ? SAVINGS_GOALS_GROUP_TITLE_SHORT : SAVINGS_GOALS_GROUP_TITLE;

/**
 * Takes a missing total too, for a month that the data doesn't hold. An off-budget amount that
 * rounds to 0 becomes undefined, so a reader needn't tell "none" from zero.
 */
const mapBudgetTotals = (totals: Maybe<Omit<BudgetTotals, '__typename'>>) => ({
  budgeted: round(totals?.plannedAmount),
  actual: round(totals?.actualAmount),
  remaining: round(totals?.remainingAmount),
  rollover: round(totals?.previousMonthRolloverAmount),
  offBudget: round(totals?.offBudgetAmount) || undefined,
});

/** The sum is rounded, not each goal. */
function sumGoals(amounts: readonly Maybe<BudgetAmounts>[]) {
  // Rounding last keeps small amounts from being lost: three goals of 0.4 make 1.2 and so 1, where
  // rounding each first would give 0. Missing entries count as 0.
  const budgeted = round(sumBy([...amounts], (each) => each?.budgeted ?? 0));
  const actual = round(sumBy([...amounts], (each) => each?.actual ?? 0));
  const remaining = round(sumBy([...amounts], (each) => each?.available ?? 0));
  return { budgeted, actual, remaining };
}

/**
 * The flag picks the source as well as the rule for which goals count: the older list drops goals
 * archived before the date, the newer one keeps goals active at the date. Both then look up
 * amounts by goal id and month.
 */
function sumContributions({ data, date, isSavingsGoalsEnabled }: SummaryOptions) {
  const month = toISODate(date);
  if (!isSavingsGoalsEnabled) {
    const amounts = getGoalsV2Amounts(data.goalsV2);
    return sumGoals(filterOutGoalsArchivedBeforeDate(data.goalsV2, date).map(({ id }) => amounts[id]?.[month]));
  }
  const amounts = getSavingsGoalAmounts(data.savingsGoalMonthlyBudgetAmounts);
  // An entry without a goal, or with an inactive one, becomes undefined, which `sumGoals` counts
  // as 0.
  return sumGoals(
    data.savingsGoalMonthlyBudgetAmounts.map(({ savingsGoal }) =>
      savingsGoal && isGoalActiveAtDate(savingsGoal, date) ? amounts[savingsGoal.id]?.[month] : undefined,
    ),
  );
}

function getGroupTotals({ budgetData, categoryGroups }: PlanningData, type: CategoryGroupType, month: string) {
  // Indexed by group id so that the list isn't searched again for each group. If an id came twice,
  // the last row would win.
  const rows = new Map(budgetData.monthlyAmountsByCategoryGroup.map((row) => [row.categoryGroup.id, row]));
  // Keyed by id for lookup. Don't rely on the order of the keys: JavaScript puts integer-like ones
  // first, in ascending order.
  return Object.fromEntries(
    categoryGroups
      .filter((group) => group.type === type)
      .map(({ id, name }) => {
        const amounts = rows.get(id)?.monthlyAmounts.find((each) => each.month === month);
        // Groups name their planned amount differently from the month's totals, so it is renamed
        // to fit `mapBudgetTotals`. A group without a row for the month still gets an entry under
        // its name.
        const { plannedCashFlowAmount: plannedAmount, ...rest } = amounts ?? {};
        return [id, { name, ...mapBudgetTotals({ ...rest, plannedAmount }) }];
      }),
  );
}

/** The month's totals: income, expenses, goals and debts where something is planned, and last what is left to budget. */
export function budgetSummaryAdapter(options: SummaryOptions): BudgetSummarySection[] {
  const { data, date, isSavingsGoalsEnabled, isDebtPaydownInBudgetEnabled } = options;
  // Months are matched as exact text, so `date` must be the day by which the data names its
  // months. With months stored as 2024-03-01, a date of 2024-03-15 finds nothing.
  const month = toISODate(date);
  const totals = data.budgetData.totalsByMonth.find((each) => each.month === month);
  const contributions = sumContributions(options);
  const debtAmounts = getDebtPaydownAmounts(data.debtPaydownMonthlyBudgetAmounts);
  // With the flag off the list is empty and the sum is 0, so debts get no section and take nothing
  // from the excess.
  const paydown = sumGoals(
    isDebtPaydownInBudgetEnabled ? Object.values(debtAmounts).map((months) => months?.[month]) : [],
  );

  // Income and expenses are listed even when the month has no totals. The split by variability is
  // added just for a fixed and flexible budget; spreading `false` adds no field.
  const sections: BudgetSummarySection[] = [
    {
      name: 'Income',
      type: CategoryGroupType.INCOME,
      ...mapBudgetTotals(totals?.totalIncome),
      categoryGroups: getGroupTotals(data, CategoryGroupType.INCOME, month),
    },
    {
      name: 'Expenses',
      type: CategoryGroupType.EXPENSE,
      ...mapBudgetTotals(totals?.totalExpenses),
      categoryGroups: getGroupTotals(data, CategoryGroupType.EXPENSE, month),
      ...(data.budgetSystem === BudgetSystem.FIXED_AND_FLEX && {
        budgetVariabilities: [
          { type: FIXED, total: totals?.totalFixedExpenses },
          { type: FLEXIBLE, total: totals?.totalFlexibleExpenses },
          { type: NON_MONTHLY, total: totals?.totalNonMonthlyExpenses },
        ].map(({ type, total }) => ({
          name: BUDGET_VARIABILITY_TO_TITLE_MAPPING[type],
          type,
          ...mapBudgetTotals(total),
        })),
      }),
    },
  ];
  // Tests for a difference from 0, so a negative sum gets its section as well.
  if (contributions.budgeted !== 0) {
    const name = isSavingsGoalsEnabled ? getSavingsGoalsGroupTitle(isDebtPaydownInBudgetEnabled) : GOALS_GROUP_TITLE;
    sections.push({ name, type: SAVINGS_PLAN_SECTION_TYPE, ...contributions });
  }
  if (paydown.budgeted > 0) {
    sections.push({ name: DEBT_PAYDOWN_GROUP_TITLE, type: DEBT_PAYDOWN_SECTION_TYPE, ...paydown });
  }

  // Uses the unrounded totals, because rounding both first can shift the result by a dollar: 100.4
  // less 50.6 is 49.8, or 50 rounded, while 100 less 51 is 49.
  const excess = (totals?.totalIncome.plannedAmount ?? 0) - (totals?.totalExpenses.plannedAmount ?? 0);
  const budgeted = excess - contributions.budgeted - paydown.budgeted;
  return [...sections, { name: '', type: EXCESS_BUDGET_TYPE, budgeted }];
}

type Summary = Maybe<readonly BudgetSummarySection[]>;

/**
 * The type predicate lets callers read the fields that the excess lacks. Without a summary the
 * result is undefined.
 */
const findSection = (summary: Summary, type: BudgetSectionType) =>
  summary?.find((section): section is BudgetTotalSection => section.type === type);

/**
 * Also undefined when the budget isn't fixed and flexible, since expenses then have no split.
 */
export const findVariability = (summary: Summary, variability: BudgetVariability) =>
  findSection(summary, CategoryGroupType.EXPENSE)?.budgetVariabilities?.find(({ type }) => type === variability);

/** What is left to budget, in whole dollars. */
export function getExcessAmount(summary: Summary) {
  // Null means that there is no summary yet, while 0 means that everything is budgeted.
  const excess = summary?.find(({ type }) => type === EXCESS_BUDGET_TYPE);
  return excess ? round(excess.budgeted) : null;
}

/** What is planned by the end of a step of the set-up; the buckets after it have no amount yet. */
const getAccumulatedAmountsMap = (summary: Summary, variability: BudgetVariability) =>
  new Map(
    BUDGET_VARIABILITY_STACK_MAPPING[FLEXIBLE].map((each) => [
      each,
      BUDGET_VARIABILITY_STACK_MAPPING[variability].includes(each)
        ? findVariability(summary, each)?.budgeted
        : undefined,
    ]),
  );

export interface BudgetSummaryRow {
  title: string;
  /**
   * Undefined marks a bucket that has no amount yet; 0 is a real amount and shouldn't bring up the
   * placeholder.
   */
  value?: number;
  type?: 'income';
  emphasis?: boolean;
  /** Shown while there is no value. */
  placeholder?: string;
}

/** The summary of an expense step of the set-up. Without a variability, expenses are one row. */
export function getSummaryRowsAndLeftToBudget(summary: Summary, variability?: BudgetVariability) {
  const income = findSection(summary, CategoryGroupType.INCOME)?.budgeted ?? 0;
  // With a variability, the rows follow the order of the flexible stack, and those outside the
  // step's own stack have no value.
  const expenses: BudgetSummaryRow[] = variability
    ? [...getAccumulatedAmountsMap(summary, variability)].map(([each, value]) => ({
        title: `${BUDGET_VARIABILITY_TO_TITLE_MAPPING[each]} expenses`,
        value,
        placeholder: 'Up next',
      }))
    : [{ title: 'Expenses', value: findSection(summary, CategoryGroupType.EXPENSE)?.budgeted ?? 0 }];
  const rows: BudgetSummaryRow[] = [{ title: 'Income', value: income, type: 'income', emphasis: true }, ...expenses];

  // A bucket without a value counts as 0: an income of 5000 and fixed expenses of 2000 leave 3000
  // while the rest is open. Goals and debts aren't subtracted here, so this can differ from
  // `getExcessAmount`.
  return { rows, leftToBudget: income - sumBy(expenses, ({ value = 0 }) => value) };
}
