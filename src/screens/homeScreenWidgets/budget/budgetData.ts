/*
 * Fetches this month's budget and turns it into what the widgets and their configuration show. For
 * a draw, `fetchJointPlanningData` reduces the answer to one line, which `getBudgetWidgetData`
 * later converts to rounded amounts, colours and progress for the layouts. The configuration runs
 * the same query through `getAvailableCategoriesForWidget` and gets the lines to choose from.
 */
import { DateTime } from 'luxon';
import { client } from '@/lib/graphQl/client';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { Common_GetJointPlanningDataDocument as GET_JOINT_PLANNING_DATA } from '@common/generated/graphql';
import {
  formatBudgetAmount,
  getAvailableDisplayAmount,
  getProgressBarColorForBudget,
  getRemainingTextColor,
} from '@common/lib/budget/amounts';
import { findBudgetOfCategory } from '@common/lib/budget/countingBudget';
import { toISODate } from '@common/lib/dates';
import { fetchWidgetData } from '../fetchWidgetData';
import type { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import {
  chooseBudgetLine,
  DEFAULT_BUDGET_WIDGET_DATA,
  ERROR_BUDGET_WIDGET_DATA,
  FLEX_BUDGET_CATEGORY_ID,
  getBudgetedGroups,
  getFlexBudgetData,
  hasFlexBudget,
  type BudgetWidgetData,
} from './budgetLines';

/** How much of the ring is drawn while there is no data. */
const PLACEHOLDER_PROGRESS = 0.5;

function getThisMonth() {
  // The time is read once, so both dates belong to the same month even when it turns over during
  // the call.
  const now = DateTime.now();
  return { startDate: toISODate(now.startOf('month')), endDate: toISODate(now.endOf('month')) };
}

export const fetchJointPlanningData = ({ categoryId = '' }: { categoryId?: string }) =>
  fetchWidgetData({
    query: GET_JOINT_PLANNING_DATA,
    variables: getThisMonth(),
    errorData: ERROR_BUDGET_WIDGET_DATA,
    defaultData: DEFAULT_BUDGET_WIDGET_DATA,
    // An id that matches no line isn't an error here: the household's default line is shown
    // instead.
    processData: (data) => chooseBudgetLine(data, categoryId),
  });

/** What a person can choose to see: the flexible budget where there is one, and the categories by group. */
export async function getAvailableCategoriesForWidget() {
  const { data } = await client.query({
    query: GET_JOINT_PLANNING_DATA,
    variables: getThisMonth(),
    fetchPolicy: 'network-only',
  });
  // The configuration has no placeholder to fall back on, so a missing answer is thrown to the
  // caller.
  if (!data) throw new Error('The budget has no data');
  // A category that counts against the flexible budget would only show that budget's figures, so
  // the one flexible option stands for all of these.
  const isOwn = ({ id }: { id: string }) => findBudgetOfCategory(data, id)?.kind !== 'flexible';
  const groups = getBudgetedGroups(data).map(({ name, categories }) => ({
    title: name,
    options: categories.filter(isOwn).map(({ id, name: title, icon }) => ({ value: id, title, icon })),
  }));
  const flex = getFlexBudgetData(data);
  const flexOption = { value: FLEX_BUDGET_CATEGORY_ID, title: flex.categoryName, icon: flex.categoryIcon };
  const sections = hasFlexBudget(data) ? [{ title: 'Flexible budget', options: [flexOption] }, ...groups] : groups;
  // A group can lose every category to `isOwn`, and its title would then stand over nothing.
  return { options: sections.filter(({ options }) => options.length > 0) };
}

type Colors = (typeof AndroidWidgetTheme)['variables'];

/**
 * Only the end of the colour's name counts, and a name with none of the three endings gives the
 * secondary colour.
 */
function getContentColor({ color: { content } }: Colors, name: string) {
  if (name.endsWith('.info')) return content.info;
  if (name.endsWith('.danger')) return content.danger;
  return name.endsWith('.success') ? content.success : content.secondary;
}

/** What the layouts show of a line, by the rules of the budget's own list. */
export function getBudgetWidgetData({
  budgetWidgetProps: { isLoading = false, ...line },
  variables,
}: {
  budgetWidgetProps: BudgetWidgetData & { isLoading?: boolean };
  variables: Colors;
}) {
  const { type, categoryName, rolloverType } = line;
  // A line with a name but no figures is still a line and shows zeros.
  const hasNoLine =
    !categoryName && line.plannedCashFlowAmount === null && line.actualAmount === null && line.remainingAmount === null;
  // The login is read from the store at each draw, so data that was fetched before a logout is no
  // longer shown after it.
  const showPlaceholder = isLoading || hasNoLine || !getUserIsLoggedIn(getStore().getState());

  const [planned, actual] = [line.plannedCashFlowAmount ?? 0, line.actualAmount ?? 0];
  // The colours below are chosen by this displayed amount, not the raw one: income with -20 left
  // shows 0 and is therefore not drawn as a danger.
  const remaining = getAvailableDisplayAmount(line.remainingAmount, type);
  // Spending 50 of 200 gives 0.25, and 650 of 500 is cut from 1.3 to 1. Without a plan the result
  // is 0, which also avoids dividing by zero.
  const progress = planned > 0 ? Math.min(Math.max(actual / planned, 0), 1) : 0;

  return {
    showPlaceholder,
    plannedCashFlowAmount: formatBudgetAmount(planned),
    actualAmount: formatBudgetAmount(actual),
    remainingAmount: remaining,
    hasRollover: Boolean(rolloverType),
    remainingColor: type
      ? getContentColor(variables, getRemainingTextColor(type, remaining, remaining < 0))
      : variables.color.content.secondary,
    progress: showPlaceholder ? PLACEHOLDER_PROGRESS : progress,
    progressColor:
      type && !showPlaceholder
        ? getContentColor(variables, getProgressBarColorForBudget(remaining, type))
        : variables.color.content.success,
  };
}
