import { sum } from 'es-toolkit';
import { listCategories } from '../../categories/categories.ts';
import { addMonths, endOfMonth, startOfMonth } from '../../frame/months.ts';
import type { Amounts } from '../budgeting.ts';
import { sumOf, toCents, type Books } from './books.ts';
import type { Life } from './life.ts';

const KINDS = {
  fixed: 'totalFixedExpenses',
  flexible: 'totalFlexibleExpenses',
  non_monthly: 'totalNonMonthlyExpenses',
} as const;

type Totals = Record<(typeof KINDS)[keyof typeof KINDS] | 'totalExpenses', Amounts>;

/** What is fixed, flexible and non-monthly in this month's budget, against its purchases, and against the whole. */
export async function compareKinds({ ask, today, home }: Life, { counted }: Books) {
  const month = startOfMonth(today());
  const { budgetData } = await ask<{ budgetData: { totalsByMonth: Totals[] } }>('Common_GetJointPlanningData', {
    startDate: month,
    endDate: endOfMonth(month),
  });
  const [totals] = budgetData.totalsByMonth;
  const categories = (await listCategories(home().scope)).filter(
    ({ excludeFromBudget, isDisabled }) => !excludeFromBudget && !isDisabled,
  );
  const fieldsOf = (amounts?: Amounts) =>
    [amounts?.plannedAmount, amounts?.previousMonthRolloverAmount, amounts?.actualAmount, amounts?.remainingAmount].map(
      toCents,
    );
  const kinds = Object.values(KINDS).map((name) => fieldsOf(totals?.[name]));
  return {
    shown: { spent: kinds.map(([, , actual]) => actual), whole: fieldsOf(totals?.totalExpenses) },
    expected: {
      spent: Object.keys(KINDS).map((kind) => {
        const ids = new Set(categories.filter(({ variability }) => variability === kind).map(({ id }) => id));
        return -sumOf(counted.filter(({ categoryId, date }) => ids.has(categoryId) && startOfMonth(date) === month));
      }),
      whole: fieldsOf(totals?.totalExpenses).map((_, field) => sum(kinds.map((amounts) => amounts[field] ?? 0))),
    },
  };
}

interface Rows {
  monthlyAmountsByCategory: { category: { id: string }; monthlyAmounts: Amounts[] }[];
  monthlyAmountsByCategoryGroup: { categoryGroup: { id: string }; monthlyAmounts: Amounts[] }[];
  monthlyAmountsForFlexExpense: { monthlyAmounts: Amounts[] };
}

/** What a budget that rolls over has left of a month is what it has more in the next, unless it began to do so there. */
export async function compareCarried({ ask, today, home }: Life) {
  const [startDate, endDate] = [addMonths(startOfMonth(today()), -3), endOfMonth(today())];
  const { budgetData } = await ask<{ budgetData: Rows }>('Common_GetJointPlanningData', { startDate, endDate });
  const starts = await home().scope.db.selectFrom('budgetRollover').selectAll().execute();
  // What several budgets had may have been carried on only in part, before they were one.
  const rollsOver = (id: string, month: string) =>
    starts.some(
      ({ categoryId, categoryGroupId, startMonth, endMonth }) =>
        (categoryId ?? categoryGroupId ?? 'flexible') === id && startMonth < month && (!endMonth || month < endMonth),
    );
  const rows = [
    ...budgetData.monthlyAmountsByCategory.map(
      ({ category, monthlyAmounts }) => [category.id, monthlyAmounts] as const,
    ),
    ...budgetData.monthlyAmountsByCategoryGroup.map(
      ({ categoryGroup, monthlyAmounts }) => [categoryGroup.id, monthlyAmounts] as const,
    ),
    ['flexible', budgetData.monthlyAmountsForFlexExpense.monthlyAmounts] as const,
  ];
  const steps = rows.flatMap(([id, amounts]) =>
    amounts.slice(1).flatMap((next, index) => {
      const before = amounts[index];
      const isCarried = before?.rolloverType && next.rolloverType && rollsOver(id, next.month);
      return isCarried ? [{ id, month: next.month, before, next }] : [];
    }),
  );
  return {
    shown: steps.map(({ id, month, next }) => [id, month, toCents(next.previousMonthRolloverAmount)]),
    expected: steps.map(({ id, month, before }) => [id, month, toCents(before.remainingAmount)]),
  };
}

interface Projection {
  account: { id: string };
  principal: number;
  /** Null where it isn't known. */
  projectedInterest: number | null;
  projectedTotal: number | null;
  debtFreeDate: string | null;
  debtPaydownChart: { date: string; principal: number; total: number }[];
}

interface Plan {
  currentDebtPrincipal: number;
  projectedTotal: number | null;
  projectedInterest: number | null;
  debtFreeDate: string | null;
  debtAccountProjections: Projection[];
}

interface MonthlyAmounts {
  account: { id: string };
  monthlyAmounts: { plannedAmount: number; actualAmount: number; remainingAmount: number }[];
}

/** What is owed and what the plan makes of it, against the accounts, and this month's payments against the budget's. */
export async function compareDebts({ ask, today }: Life, { listed }: Books) {
  const month = startOfMonth(today());
  const { debtPaydownPlan: plan } = await ask<{ debtPaydownPlan: Plan }>('Common_DebtPaydownPlan', {});
  const { debtPaydownMonthlyBudgetAmounts: budget } = await ask<{ debtPaydownMonthlyBudgetAmounts: MonthlyAmounts[] }>(
    'Common_GetJointPlanningData',
    { startDate: month, endDate: endOfMonth(month) },
  );
  const { accounts } = await ask<{ accounts: { id: string; displayBalance: number }[] }>('Mobile_GetAccounts', {});
  const debts = plan.debtAccountProjections;
  const owed = ({ id }: { id: string }) =>
    Math.max(0, toCents(accounts.find((account) => account.id === id)?.displayBalance));
  const paid = listed.filter(
    ({ isLinkedToPaydownBudget, date, cents }) => isLinkedToPaydownBudget && startOfMonth(date) === month && cents > 0,
  );
  const lastOf = ({ debtPaydownChart: chart, debtFreeDate }: Projection) =>
    debtFreeDate && chart.length > 0 ? [chart.at(-1)?.date, chart.at(-1)?.principal, chart.at(-1)?.total] : null;
  return {
    shown: {
      owed: debts.map(({ principal }) => toCents(principal)),
      whole: [toCents(plan.currentDebtPrincipal), toCents(plan.projectedTotal)],
      ends: debts.map(lastOf),
      budget: budget.map(({ account, monthlyAmounts: [amounts] }) => [
        account.id,
        toCents(amounts?.actualAmount),
        toCents(amounts?.remainingAmount),
      ]),
    },
    expected: {
      owed: debts.map(({ account }) => owed(account)),
      whole: [
        sum(debts.map(({ principal }) => toCents(principal))),
        plan.projectedInterest === null
          ? 0
          : sum(debts.map(({ principal, projectedInterest }) => toCents(principal) + toCents(projectedInterest))),
      ],
      ends: debts.map((debt) => lastOf(debt) && [debt.debtFreeDate, 0, 0]),
      budget: debts.map(({ account }, index) => {
        const actual = sumOf(paid.filter(({ accountId }) => accountId === account.id));
        return [account.id, actual, toCents(budget[index]?.monthlyAmounts[0]?.plannedAmount) - actual];
      }),
    },
  };
}
