import type { SystemCategory } from '../categories/defaults.ts';
import { createLedger } from './ledger.ts';
import type { setUpTestServer } from './testServer.ts';

export const MOVE_CATEGORY = `mutation ($id: UUID!, $categoryGroupId: UUID!) {
  updateCategoryOrderInCategoryGroup(id: $id, categoryGroupId: $categoryGroupId, order: 0) { errors { message } }
}`;
export const SET_SYSTEM = `mutation ($input: UpdateBudgetSettingsMutationInput!) {
  updateBudgetSettings(input: $input) { budgetSystem }
}`;

export interface Amounts {
  month: string;
  /** Totals have the first, rows the second. */
  plannedAmount?: number | null;
  plannedCashFlowAmount?: number | null;
  actualAmount: number;
  offBudgetAmount: number;
  remainingAmount: number | null;
  previousMonthRolloverAmount: number | null;
  rolloverType: string | null;
}

type Total =
  'totalIncome' | 'totalExpenses' | 'totalFixedExpenses' | 'totalFlexibleExpenses' | 'totalNonMonthlyExpenses';

interface BudgetData {
  monthlyAmountsByCategory: { category: { id: string }; monthlyAmounts: Amounts[] }[];
  monthlyAmountsByCategoryGroup: { categoryGroup: { id: string }; monthlyAmounts: Amounts[] }[];
  monthlyAmountsForFlexExpense: { monthlyAmounts: Amounts[] };
  totalsByMonth: (Record<Total, Amounts> & { month: string })[];
}

const toRow = (amounts: Amounts) => [
  amounts.plannedCashFlowAmount ?? amounts.plannedAmount ?? null,
  amounts.previousMonthRolloverAmount,
  amounts.actualAmount,
  amounts.remainingAmount,
];

/** The ledger's household without its sample budget. A month's row is [planned, rolled over, actual, remaining]. */
export async function createBudgetingHome(server: ReturnType<typeof setUpTestServer>) {
  const home = await createLedger(server);
  const { db } = home.scope;
  await db.deleteFrom('budgetAmount').execute();
  await db.deleteFrom('budgetRollover').execute();
  await db.deleteFrom('pastBudget').execute();
  await db.updateTable('categoryGroup').set({ groupLevelBudgetingEnabled: false }).execute();
  const categories = await db.selectFrom('category').select(['id', 'groupId']).execute();

  const groupOf = (category: SystemCategory) =>
    categories.find(({ id }) => id === home.categoryId(category))?.groupId ?? 'none';

  return {
    ...home,
    groupOf,

    /** The budget as the app's one query reads it. */
    async read(startDate: string, endDate = startDate) {
      const { budgetData } = await home.graphql<{ budgetData: BudgetData }>('Common_GetJointPlanningData', {
        startDate,
        endDate,
      });
      const { monthlyAmountsByCategory, monthlyAmountsByCategoryGroup, totalsByMonth } = budgetData;
      const amountsOf = (key: SystemCategory) =>
        monthlyAmountsByCategory.find(({ category }) => category.id === home.categoryId(key))?.monthlyAmounts;
      return {
        category: (key: SystemCategory) => amountsOf(key)?.map(toRow),
        rolloverTypes: (key: SystemCategory) => amountsOf(key)?.map(({ rolloverType }) => rolloverType),
        groupOf: (key: SystemCategory) =>
          monthlyAmountsByCategoryGroup
            .find(({ categoryGroup }) => categoryGroup.id === groupOf(key))
            ?.monthlyAmounts.map(toRow),
        flexible: () => budgetData.monthlyAmountsForFlexExpense.monthlyAmounts.map(toRow),
        total: (name: Total) => totalsByMonth.map((totals) => toRow(totals[name])),
      };
    },

    plan: (category: SystemCategory, startDate: string, amount: number, applyToFuture = false) =>
      home.mutate('Common_UpdateBudgetItem', {
        input: { categoryId: home.categoryId(category), startDate, amount, applyToFuture, timeframe: 'month' },
      }),

    update: (category: SystemCategory, changes: object) =>
      home.mutate('Mobile_UpdateCategoryMutation', { input: { id: home.categoryId(category), ...changes } }),

    updateGroupOf: (category: SystemCategory, changes: object) =>
      home.mutate('Common_UpdateCategoryGroup', { input: { id: groupOf(category), ...changes } }),
  };
}

export type BudgetingHome = Awaited<ReturnType<typeof createBudgetingHome>>;
