/*
 * Builds the goals section and the debt section of the budget list for one month. Each turns its
 * records into rows, looks up their amounts by id and month, and splits the rows by whether
 * anything is planned. The savings goals flag switches the goals section between two sources with
 * different rules for that split.
 */
import { partition } from 'es-toolkit';
import type { DateTime } from 'luxon';
import {
  DEBT_PAYDOWN_GROUP_ID,
  DEBT_PAYDOWN_GROUP_TITLE,
  DEBT_PAYDOWN_SECTION_TYPE,
  GOALS_GROUP_TITLE,
  GOALS_SECTION_TITLE,
  SAVINGS_PLAN_SECTION_TYPE,
} from '../../constants/budget';
import type { Common_GetJointPlanningDataQuery as PlanningData } from '../../generated/graphql';
import { toISODate } from '../dates';
import { filterOutGoalsArchivedBeforeDate, sortGoalsByPriority } from '../savingsGoals/goalsOfMonth';
import type { Maybe } from '../guards';
import { sumBudgetAmountFields, type BudgetAmounts } from './amounts';
import type { DisplayBudgetGroup, DisplayBudgetItem, Goal } from './displayTypes';
import { getDebtPaydownAmounts, getGoalsV2Amounts, getSavingsGoalAmounts } from './goalAmounts';
import { getSavingsGoalsGroupTitle, type BudgetFlags } from './summary';

type Options = BudgetFlags & { data: PlanningData; date: DateTime };

/**
 * Serves as the section's id and as the `groupId` of its rows, so the two stay equal.
 */
const GOALS_ID = 'goals-group';

/**
 * Missing figures become 0 here, so a goal or debt without an entry for the month still shows
 * numbers. Rollover stays null.
 */
const fillAmounts = (amounts: Maybe<BudgetAmounts>): BudgetAmounts => ({
  budgeted: amounts?.budgeted ?? 0,
  actual: amounts?.actual ?? 0,
  available: amounts?.available ?? 0,
  rollover: null,
  rolloverType: null,
});

const sumItems = (items: readonly DisplayBudgetItem[]) => sumBudgetAmountFields(items.map(({ amounts }) => amounts));

/**
 * A plan of 0 counts as none.
 */
const splitByPlan = (items: readonly DisplayBudgetItem[]) =>
  partition([...items], ({ amounts }) => !!amounts?.budgeted);

export function getGoalsSection(options: Options): DisplayBudgetGroup {
  const { data, date, isSavingsGoalsEnabled, isDebtPaydownInBudgetEnabled } = options;
  // Goals and amounts must come from the same source, because the amounts are looked up by goal id
  // below. The empty array makes `flatMap` skip rows without a goal.
  const goals: Goal[] = isSavingsGoalsEnabled
    ? data.savingsGoalMonthlyBudgetAmounts.flatMap(({ savingsGoal }) => savingsGoal ?? [])
    : data.goalsV2;
  const amounts = isSavingsGoalsEnabled
    ? getSavingsGoalAmounts(data.savingsGoalMonthlyBudgetAmounts)
    : getGoalsV2Amounts(data.goalsV2);

  // Goals archived before the month are removed before anything is summed, so their plans don't
  // reach the section's total.
  const items = sortGoalsByPriority(filterOutGoalsArchivedBeforeDate(goals, date)).map((goal): DisplayBudgetItem => ({
    id: goal.id,
    name: goal.name ?? '',
    itemType: 'goal',
    amounts: fillAmounts(amounts[goal.id]?.[toISODate(date)]),
    groupId: GOALS_ID,
    groupType: SAVINGS_PLAN_SECTION_TYPE,
    goal,
    isEarlierGoal: !isSavingsGoalsEnabled,
  }));
  // The earlier goals are edited in the list, so each of them shows.
  const [budgetedCategories, unbudgetedCategories] = isSavingsGoalsEnabled ? splitByPlan(items) : [items, []];

  // The total is taken over all the rows, so money put into a goal without a plan is part of it.
  return {
    id: GOALS_ID,
    type: SAVINGS_PLAN_SECTION_TYPE,
    name: isSavingsGoalsEnabled ? getSavingsGoalsGroupTitle(isDebtPaydownInBudgetEnabled) : GOALS_GROUP_TITLE,
    budgetedCategories,
    unbudgetedCategories,
    budgetedAmounts: sumItems(items),
    isGoalsSection: true,
    sectionTitle: GOALS_SECTION_TITLE,
  };
}

/**
 * Flags aren't consulted here: the caller decides whether the section is shown.
 */
export function getDebtPaydownSection({ data, date }: Options): DisplayBudgetGroup {
  const amounts = getDebtPaydownAmounts(data.debtPaydownMonthlyBudgetAmounts);
  // Rows and amounts share the row's id. A debt without an account keeps its row, with an empty
  // name.
  const items = data.debtPaydownMonthlyBudgetAmounts.map(({ id, account }): DisplayBudgetItem => ({
    id,
    name: account?.displayName ?? '',
    itemType: 'debt_paydown',
    amounts: fillAmounts(amounts[id]?.[toISODate(date)]),
    groupId: DEBT_PAYDOWN_GROUP_ID,
    groupType: DEBT_PAYDOWN_SECTION_TYPE,
    debtAccount: account ?? undefined,
  }));
  const [budgetedCategories, unbudgetedCategories] = splitByPlan(items);

  return {
    id: DEBT_PAYDOWN_GROUP_ID,
    type: DEBT_PAYDOWN_SECTION_TYPE,
    name: DEBT_PAYDOWN_GROUP_TITLE,
    budgetedCategories,
    unbudgetedCategories,
    budgetedAmounts: sumItems(items),
    isDebtPaydownSection: true,
  };
}
