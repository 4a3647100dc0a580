/*
 * Answers the API's budget queries and changes by handing them to the functions that read and edit
 * budgets, and shapes what comes back for the app. A budget query returns the budget as it was
 * read, and the field resolvers of `BudgetData` then pick out its categories, groups, flexible
 * part and totals. Amounts stay in cents until `toMonthlyAmounts` or a rollover field converts
 * them, so a value converted earlier would be converted twice. Single categories and groups that
 * ask for one month go through a shared loader instead of reading the budget themselves.
 */
import { loadCategory, loadCategoryGroup, type Category, type CategoryGroup } from '../categories/categories.ts';
import { readAccountSums } from '../coverage/accountSums.ts';
import { findKnownTime, listKnownMonths } from '../coverage/rule.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { defineLoader, related } from '../frame/loaders.ts';
import { fromCents } from '../frame/money.ts';
import { endOfMonth, startOfMonth } from '../frame/months.ts';
import type {
  CategoryBudgetAmountsForMonthArgs,
  CategoryDeletionInfoBudgetTakeoverArgs,
  CategoryGroupBudgetAmountsForMonthArgs,
  MutationInitializeFlexBudgetArgs,
  MutationMoveMoneyBetweenCategoriesArgs,
  MutationResetBudgetArgs,
  MutationResetBudgetRolloverArgs,
  MutationUpdateBudgetSettingsArgs,
  MutationUpdateOrCreateBudgetItemArgs,
  MutationUpdateOrCreateFlexBudgetItemArgs,
  QueryBudgetDataArgs,
  QueryKnownMonthsArgs,
} from '../generated/resolvers.ts';
import { readPreferences } from '../household/preferences.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { categoryMutations } from './categoryMutations.ts';
import { moveMoney, requirePlanOwner, setBudgetAmount, setFlexibleAmount, updateSettings } from './editing.ts';
import { fillFlexiblePlan, fillPlans } from './firstPlans.ts';
import type { Amounts } from './amounts.ts';
import { readBudget, type Budget } from './budget.ts';
import { resetRollover } from './funds.ts';
import { loadMainVariability } from './mainVariability.ts';
import { isInBudget } from './plannable.ts';
import { FLEXIBLE_BUCKET, keyOf } from './plans.ts';
import { FREQUENCIES, loadOpenRollover, type Rollover } from './rollovers.ts';
import { readStatus } from './status.ts';
import { readTakeover } from './takeover.ts';

/**
 * Names its result's fields one by one, so a field added to `Amounts` doesn't reach the app until
 * it is listed here too. The planned amount is sent under two names, and `month` and
 * `rolloverType` pass through unconverted.
 */
const toMonthlyAmounts = ({ month, planned, nextPlanned, actual, remaining, rollover, ...rest }: Amounts) => ({
  month,
  plannedAmount: fromCents(planned),
  plannedCashFlowAmount: fromCents(planned),
  nextPlannedAmount: fromCents(nextPlanned),
  actualAmount: fromCents(actual),
  remainingAmount: fromCents(remaining),
  previousMonthRolloverAmount: fromCents(rollover),
  rolloverType: rest.rolloverType,
  rolloverTargetAmount: fromCents(rest.rolloverTarget),
  offBudgetAmount: fromCents(rest.offBudget),
});

/** One month's budget, however many categories ask for their part of it. */
const loadBudgetOfMonth = defineLoader(async (scope, months) => {
  // Each month is read as a span of its own, one after the other, so its rows hold that month
  // alone. `amountsForMonth` depends on this when it takes the first row. The keys are the months
  // exactly as they were asked for.
  const budgets = new Map<string, Budget>();
  for (const month of months) budgets.set(month, await readBudget(scope, month, month));
  return budgets;
});

/**
 * Moves the date to the start of its month before asking the loader, so that two days of one month
 * share a key and one reading of the budget. `choose` picks the rows of one category or group from
 * it.
 */
async function amountsForMonth(context: Context, month: string, choose: (budget: Budget) => Amounts[] | undefined) {
  const budget = await loadBudgetOfMonth(context, startOfMonth(month));
  // A missing budget and a category or group without rows both end up as the empty list. `amounts`
  // is then undefined and the answer is null, not an error.
  const [amounts] = (budget && choose(budget)) ?? [];
  return amounts ? toMonthlyAmounts(amounts) : null;
}

export const resolvers = {
  Query: {
    budgetData: (_: unknown, { startMonth, endMonth }: QueryBudgetDataArgs, context: Context) =>
      readBudget(context, startMonth, endMonth),
    budgetStatus: (_: unknown, _args: unknown, context: Context) => readStatus(context),
    flexExpenseRolloverPeriod: (_: unknown, _args: unknown, context: Context) =>
      loadOpenRollover(context, keyOf(FLEXIBLE_BUCKET)),
    // Narrows the months of the span to those `listKnownMonths` gives for the known time. If no
    // known time is found, it returns all months of the span.
    async knownMonths(_: unknown, { startMonth, endMonth, filters }: QueryKnownMonthsArgs, context: Context) {
      const span = { startDate: startOfMonth(startMonth), endDate: endOfMonth(endMonth) };
      const months = listPeriods('month', span.startDate, span.endDate);
      // The start comes after the spread, so it replaces a start date in the filters. The end of
      // the span is not passed on, because sums after it are still needed when there are none
      // within it.
      const sums = await readAccountSums(context, { ...filters, startDate: span.startDate });
      const within = sums.filter(({ month }) => month <= span.endDate);
      // What was paid only since then may have been paid before its account was known.
      const known = findKnownTime(within.length > 0 ? within : sums);
      return known ? listKnownMonths(known, months) : months;
    },
    constants: () => ({}),
    budgetSystem: async (_: unknown, _args: unknown, context: Context) => (await readPreferences(context)).budgetSystem,
    budgetApplyToFutureMonthsDefault: async (_: unknown, _args: unknown, context: Context) =>
      (await readPreferences(context)).budgetApplyToFutureMonthsDefault,
  },

  Mutation: {
    ...categoryMutations,
    updateOrCreateBudgetItem: async (
      _: unknown,
      { input }: MutationUpdateOrCreateBudgetItemArgs,
      context: Context,
    ) => ({
      budgetItem: await setBudgetAmount(context, input),
    }),
    updateOrCreateFlexBudgetItem: async (
      _: unknown,
      { input }: MutationUpdateOrCreateFlexBudgetItemArgs,
      context: Context,
    ) => ({ budgetItem: await setFlexibleAmount(context, input) }),
    moveMoneyBetweenCategories: (_: unknown, { input }: MutationMoveMoneyBetweenCategoriesArgs, context: Context) =>
      moveMoney(context, input),
    async resetBudget(_: unknown, { input }: MutationResetBudgetArgs, context: Context) {
      await fillPlans(context, input);
      return {};
    },
    initializeFlexBudget: async (_: unknown, { input }: MutationInitializeFlexBudgetArgs, context: Context) => ({
      budgetItem: await fillFlexiblePlan(context, input.startDate),
    }),
    // The owner is resolved before the reset starts, so if `requirePlanOwner` throws, no rollover
    // is touched.
    resetBudgetRollover: async (_: unknown, { input }: MutationResetBudgetRolloverArgs, context: Context) => ({
      budgetRolloverPeriod: await resetRollover(context, await requirePlanOwner(context, input, 'categoryId'), input),
    }),
    // The order matters: the settings are saved first, so the rollover loaded next is read after
    // the change. Standing after the spread, it also wins over a field of the same name in the
    // result of `updateSettings`.
    updateBudgetSettings: async (_: unknown, { input }: MutationUpdateBudgetSettingsArgs, context: Context) => ({
      ...(await updateSettings(context, input)),
      budgetRolloverPeriod: await loadOpenRollover(context, keyOf(FLEXIBLE_BUCKET)),
      // The system changes how categories are shown, but none of them.
      updatedSystemCategories: [],
    }),
  },

  Constants: {
    budgetRolloverFrequencies: () => Object.entries(FREQUENCIES).map(([value, label]) => ({ value, label })),
    // The app asks what is wrong with a connection in words of its own.
    institutionReportIssueTypes: () => [],
  },

  BudgetItem: {
    category: related('categoryId', loadCategory),
    categoryGroup: related('categoryGroupId', loadCategoryGroup),
  },

  BudgetRolloverPeriod: {
    startingBalance: ({ startingCents }: Rollover) => fromCents(startingCents),
    targetAmount: ({ targetCents }: Rollover) => fromCents(targetCents),
  },

  BudgetData: {
    // A category that counts as in the budget but has no rows is still listed, with its
    // `monthlyAmounts` undefined.
    monthlyAmountsByCategory: ({ categories, byCategory }: Budget) =>
      categories
        .filter(isInBudget)
        .map((category) => ({ category, monthlyAmounts: byCategory.get(category.id)?.map(toMonthlyAmounts) })),
    // Groups of type `transfer` are left out, while other groups stay even when they have no rows.
    monthlyAmountsByCategoryGroup: ({ groups, byGroup }: Budget) =>
      groups
        .filter(({ type }) => type !== 'transfer')
        .map((categoryGroup) => ({
          categoryGroup,
          monthlyAmounts: byGroup.get(categoryGroup.id)?.map(toMonthlyAmounts),
        })),
    monthlyAmountsForFlexExpense: ({ flexible }: Budget) => ({
      budgetVariability: 'flexible',
      monthlyAmounts: flexible.map(toMonthlyAmounts),
    }),
    // Pairs months and totals by position, so each list in `totals` must have its rows in the
    // order of `months`. For January to March, index 1 takes the second row of every list as
    // February's.
    totalsByMonth: ({ months, totals }: Budget) =>
      months.map((month, index) => {
        // The check comes first because `toMonthlyAmounts` destructures its argument and would
        // throw on a missing row. Such a total is left undefined.
        const totalOf = (rows: Amounts[]) => rows[index] && toMonthlyAmounts(rows[index]);
        return {
          month,
          totalIncome: totalOf(totals.income),
          totalExpenses: totalOf(totals.expenses),
          totalFixedExpenses: totalOf(totals.fixed),
          totalFlexibleExpenses: totalOf(totals.flexible),
          totalNonMonthlyExpenses: totalOf(totals.nonMonthly),
        };
      }),
  },

  Category: {
    // Categories and groups pass their bare id, whereas the flexible bucket is looked up by the
    // key that `keyOf` makes for it.
    rolloverPeriod: ({ id }: Category, _: unknown, context: Context) => loadOpenRollover(context, id),
    budgetAmountsForMonth: ({ id }: Category, { month }: CategoryBudgetAmountsForMonthArgs, context: Context) =>
      amountsForMonth(context, month, ({ byCategory }) => byCategory.get(id)),
  },

  CategoryDeletionInfo: {
    budgetTakeover: (
      { category }: { category: Category },
      { moveToCategoryId }: CategoryDeletionInfoBudgetTakeoverArgs,
      context: Context,
    ) => readTakeover(context, category, moveToCategoryId),
  },

  CategoryGroup: {
    // A group's own setting wins if it was chosen or the group is budgeted as a whole. Otherwise
    // the main variability is loaded, and `group.variability` steps in when that yields nothing.
    // With `budgetVariability` null and group-level budgeting off, the load happens; with either
    // one set, it is skipped.
    async budgetVariability(group: CategoryGroup, _: unknown, context: Context) {
      const isChosen = group.budgetVariability !== null || group.groupLevelBudgetingEnabled;
      return (!isChosen && (await loadMainVariability(context, group.id))) || group.variability;
    },
    rolloverPeriod: ({ id }: CategoryGroup, _: unknown, context: Context) => loadOpenRollover(context, id),
    budgetAmountsForMonth: (
      { id }: CategoryGroup,
      { month }: CategoryGroupBudgetAmountsForMonthArgs,
      context: Context,
    ) => amountsForMonth(context, month, ({ byGroup }) => byGroup.get(id)),
  },
} satisfies Resolvers;
