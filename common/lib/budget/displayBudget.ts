/*
 * Builds what the budget list shows for one month. Amounts are first indexed by category and group
 * id, then categories become rows, and each section splits its rows into budgeted and unbudgeted
 * ones. Income is listed by category group, and so are expenses unless flexible budgeting is on,
 * when they are regrouped into three buckets. Most bucket totals come from `summaryData`, so the
 * caller must compute that for the same month and flags beforehand.
 */
import { partition } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { BUDGET_VARIABILITY_TO_TITLE_MAPPING } from '../../constants/budget';
import { CATEGORY_GROUP_TYPE_TO_TITLE } from '../../constants/categoryGroups';
import {
  BudgetVariability,
  CategoryGroupType,
  type BudgetRowAmountsFieldsFragment as MonthlyAmounts,
  type Common_GetJointPlanningDataQuery as PlanningData,
} from '../../generated/graphql';
import { toISODate } from '../dates';
import { sortByOrder } from '../ordering';
import { sumBudgetAmountFields, toBudgetAmounts, type BudgetAmounts } from './amounts';
import type { DisplayBudget, DisplayBudgetGroup, DisplayBudgetItem } from './displayTypes';
import { getDebtPaydownSection, getGoalsSection } from './goalSections';
import { findVariability, type BudgetFlags, type BudgetSummarySection } from './summary';
import { getVariability } from './variability';

type CategoryGroup = PlanningData['categoryGroups'][number];

type AdapterOptions = BudgetFlags & {
  data: PlanningData;
  date: DateTime;
  isFlexBudgetingEnabled?: boolean;
  summaryData: readonly BudgetSummarySection[];
};

const { INCOME, EXPENSE } = CategoryGroupType;
const { FIXED, FLEXIBLE, NON_MONTHLY } = BudgetVariability;
/**
 * Stands in for a category without an entry in the month. None of the checks in `isBudgetedItem`
 * holds for these nulls.
 */
const NO_AMOUNTS: BudgetAmounts = { budgeted: null, actual: null, available: null, rollover: null, rolloverType: null };

/**
 * Group rows are left out because their categories may stand beside them. A group with 90 spent,
 * made up of 80 and 10, would otherwise count as 180.
 */
const sumCategories = (items: readonly DisplayBudgetItem[]) =>
  sumBudgetAmountFields(items.flatMap(({ itemType, amounts }) => (itemType === 'category' ? [amounts] : [])));

const byActual = (a: DisplayBudgetItem, b: DisplayBudgetItem) => (b.amounts?.actual ?? 0) - (a.amounts?.actual ?? 0);

/** The largest spending first, each group that is budgeted as a whole directly followed by its categories. */
function sortAndOrganizeByActual(items: readonly DisplayBudgetItem[]) {
  // Sorting works in place, so it is done on a copy.
  const sorted = [...items].sort(byActual);
  return sorted.flatMap((item) => {
    // Categories of a group budgeted as a whole are dropped here and put back behind their group's
    // row, which must therefore be in the same list. A group at 90 with categories at 80 and 10,
    // beside a lone category at 85, gives 90, 80, 10, 85.
    if (item.itemType !== 'category_group') return item.groupLevelBudgetingEnabled ? [] : [item];
    // A group's row has its own id as `groupId`, so without the first check it would follow
    // itself.
    return [item, ...sorted.filter((each) => each !== item && each.groupId === item.id)];
  });
}

/** What the budget's list shows of one month. */
export function rolloverDisplayBudgetAdapter(options: AdapterOptions): DisplayBudget {
  const { data, date, isFlexBudgetingEnabled = false, summaryData } = options;
  const { monthlyAmountsByCategory, monthlyAmountsByCategoryGroup, monthlyAmountsForFlexExpense } = data.budgetData;
  const month = toISODate(date);

  // Months are matched as exact strings, so `date` has to be the same day of the month that the
  // entries carry.
  const getMonth = ({ monthlyAmounts }: { monthlyAmounts: readonly MonthlyAmounts[] }) => {
    const entry = monthlyAmounts.find((each) => each.month === month);
    return entry && toBudgetAmounts(entry);
  };
  // A row without an entry for the month is stored as undefined, which reads the same as having no
  // row.
  const amountsByCategory = new Map(monthlyAmountsByCategory.map((row) => [row.category.id, getMonth(row)]));
  const amountsByGroup = new Map(monthlyAmountsByCategoryGroup.map((row) => [row.categoryGroup.id, getMonth(row)]));

  const toCategoryItems = (group: CategoryGroup) =>
    sortByOrder(group.categories).map((category): DisplayBudgetItem => ({
      id: category.id,
      name: category.name,
      icon: category.icon,
      itemType: 'category',
      amounts: amountsByCategory.get(category.id) ?? NO_AMOUNTS,
      groupId: group.id,
      groupType: group.type,
      budgetVariability: getVariability(group, category),
      excludeFromBudget: category.excludeFromBudget,
      groupLevelBudgetingEnabled: group.groupLevelBudgetingEnabled,
      rolloverPeriod: category.rolloverPeriod,
    }));

  // Sharing `groupId` with its categories is what lets `sortAndOrganizeByActual` and `splitItems`
  // tie them to this row.
  const toGroupItem = (group: CategoryGroup): DisplayBudgetItem => ({
    id: group.id,
    name: group.name,
    itemType: 'category_group',
    amounts: amountsByGroup.get(group.id),
    groupId: group.id,
    groupType: group.type,
    budgetVariability: getVariability(group),
    excludeFromBudget: false,
    groupLevelBudgetingEnabled: group.groupLevelBudgetingEnabled,
    rolloverPeriod: group.rolloverPeriod,
  });

  // These are truthiness checks: a plan of 0 or a rollover of 0 doesn't count, but a negative
  // rollover does.
  const isBudgetedItem = ({ amounts, budgetVariability }: DisplayBudgetItem) =>
    !!amounts?.budgeted ||
    !!amounts?.rolloverType ||
    !!amounts?.rollover ||
    // The flexible categories share one budget, so any spending puts them in the list.
    (isFlexBudgetingEnabled && budgetVariability === FLEXIBLE && !!amounts?.actual);

  // In a group budgeted as a whole, one budgeted row, be it the group's or a category's, brings
  // the others along. Outside the buckets the group's own row isn't among the items, so a plan on
  // the group alone moves none of its categories.
  function splitItems(items: readonly DisplayBudgetItem[]) {
    const budgeted = items.filter(isBudgetedItem);
    const isBudgetedAsAWhole = ({ groupId, groupLevelBudgetingEnabled }: DisplayBudgetItem) =>
      !!groupLevelBudgetingEnabled && budgeted.some((sibling) => sibling.groupId === groupId);
    const [budgetedCategories, unbudgetedCategories] = partition(
      [...items],
      (item) => budgeted.includes(item) || isBudgetedAsAWhole(item),
    );
    return { budgetedCategories, unbudgetedCategories, unbudgetedAmounts: sumCategories(unbudgetedCategories) };
  }

  // A group budgeted as a whole shows its own amounts, or the sum of its categories if it has none
  // for the month. That sum takes in the unbudgeted rows too: 1000 spent on a planned category and
  // 42 on an unplanned one show as 1042.
  function toDisplayGroup(group: CategoryGroup): DisplayBudgetGroup {
    const items = toCategoryItems(group);
    const { id, type, name, groupLevelBudgetingEnabled, rolloverPeriod } = group;
    return {
      id,
      type,
      name,
      budgetVariability: group.budgetVariability ?? undefined,
      groupLevelBudgetingEnabled,
      rolloverPeriod,
      ...splitItems(items),
      budgetedAmounts: (groupLevelBudgetingEnabled && amountsByGroup.get(id)) || sumCategories(items),
      isSectionEditable: true,
    };
  }

  // The flexible bucket has a row of its own. The other two, and the flexible one when its row
  // lacks the month, take the summary's figures, where `remaining` plays the part of `available`.
  // A bucket that the summary doesn't have gets undefined amounts.
  function getBucketAmounts(variability: BudgetVariability): BudgetAmounts {
    const flexibleAmounts = variability === FLEXIBLE && getMonth(monthlyAmountsForFlexExpense);
    if (flexibleAmounts) return flexibleAmounts;
    const { budgeted, actual, remaining, rollover } = findVariability(summaryData, variability) ?? {};
    return { budgeted, actual, available: remaining, rollover, rolloverType: null };
  }

  // Rows are pooled across all the groups before they are sorted into buckets, so one group's
  // categories can end up in different buckets. Only the flexible bucket is reordered by spending.
  function toBuckets(groups: readonly CategoryGroup[]): DisplayBudgetGroup[] {
    const items = groups.flatMap((group) => [
      ...(group.groupLevelBudgetingEnabled ? [toGroupItem(group)] : []),
      ...toCategoryItems(group),
    ]);
    return [FIXED, FLEXIBLE, NON_MONTHLY].map((variability) => {
      const bucketItems = items.filter((item) => item.budgetVariability === variability);
      return {
        id: variability,
        type: EXPENSE,
        name: BUDGET_VARIABILITY_TO_TITLE_MAPPING[variability],
        budgetVariability: variability,
        ...splitItems(variability === FLEXIBLE ? sortAndOrganizeByActual(bucketItems) : bucketItems),
        budgetedAmounts: getBucketAmounts(variability),
        isSectionEditable: false,
      };
    });
  }

  // `every` holds for an empty list, so a group without categories is hidden as well, unless it is
  // budgeted as a whole.
  const isHidden = ({ groupLevelBudgetingEnabled, categories }: CategoryGroup) =>
    !groupLevelBudgetingEnabled && categories.every(({ excludeFromBudget }) => excludeFromBudget);

  // Groups of other types, such as transfers, drop out here.
  const types = [INCOME, EXPENSE].map((type) => {
    const groups = sortByOrder(data.categoryGroups.filter((group) => group.type === type));
    const [hidden, shown] = partition(groups, isHidden);
    const hasBuckets = isFlexBudgetingEnabled && type === EXPENSE;
    return {
      type,
      hasGroups: groups.length > 0,
      hiddenGroups: isFlexBudgetingEnabled ? [] : hidden.map(toDisplayGroup),
      displayGroups: hasBuckets ? toBuckets(groups) : shown.map(toDisplayGroup),
    };
  });

  // A type keeps its title as long as it has groups, even if all of them are hidden. In
  // `hiddenGroupsByType`, a type with nothing hidden has no key at all, rather than an empty list.
  return {
    startDate: month,
    displayTypes: types.flatMap(({ type, hasGroups, displayGroups }) =>
      hasGroups ? [{ title: CATEGORY_GROUP_TYPE_TO_TITLE[type], type, displayGroups }] : [],
    ),
    hiddenGroupsByType: Object.fromEntries(
      types.flatMap(({ type, hiddenGroups }) => (hiddenGroups.length > 0 ? [[type, hiddenGroups]] : [])),
    ),
    goalsSections: [getGoalsSection(options)],
    debtPaydownSections: options.isDebtPaydownInBudgetEnabled ? [getDebtPaydownSection(options)] : [],
  };
}
