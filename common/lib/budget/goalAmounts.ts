/*
 * Brings the monthly figures of earlier goals, savings goals and debts into one shape, so that a
 * section can look up any of them by id and then by month. An id or month without data is simply
 * absent, and the reader has to supply the default.
 */
import type { Common_GetJointPlanningDataQuery as PlanningData } from '../../generated/graphql';
import type { Maybe } from '../guards';
import type { BudgetAmounts } from './amounts';

/** By the id of a goal or debt, then by month. */
type AmountsByMonth = Partial<Record<string, Partial<Record<string, BudgetAmounts>>>>;

type Monthly = { month?: Maybe<string> };

/**
 * Entries without a month are dropped, a null list gives an empty object, and of two entries for
 * one month the later wins.
 */
const byMonth = <Entry extends Monthly>(entries: Maybe<readonly Entry[]>, read: (entry: Entry) => BudgetAmounts) =>
  Object.fromEntries((entries ?? []).flatMap((entry) => (entry.month ? [[entry.month, read(entry)]] : [])));

export const getGoalsV2Amounts = (goals: PlanningData['goalsV2'] = []): AmountsByMonth =>
  Object.fromEntries(
    goals.map(({ id, plannedContributions, monthlyContributionSummaries }) => {
      const planned = byMonth(plannedContributions, ({ amount }) => ({ budgeted: amount }));
      const actual = byMonth(monthlyContributionSummaries, ({ sum }) => ({ actual: sum }));
      // Takes the months of both sides, so one with contributions but no plan still gets an entry.
      const months = Object.keys({ ...planned, ...actual });
      return [
        id,
        Object.fromEntries(
          months.map((month) => {
            const amounts: BudgetAmounts = { ...actual[month], ...planned[month] };
            // A plan of 100 with 30 put in leaves 70. With 30 put in and no plan, it is -30.
            return [month, { ...amounts, available: (amounts.budgeted ?? 0) - (amounts.actual ?? 0) }];
          }),
        ),
      ];
    }),
  );

/**
 * The total is preferred to the plain amount, and a total of 0 still wins, since only null or
 * undefined falls through. Rows without a goal are skipped.
 */
export const getSavingsGoalAmounts = (rows: PlanningData['savingsGoalMonthlyBudgetAmounts'] = []): AmountsByMonth =>
  Object.fromEntries(
    rows.flatMap(({ savingsGoal, monthlyAmounts }) =>
      savingsGoal
        ? [
            [
              savingsGoal.id,
              byMonth(monthlyAmounts, (entry) => ({
                budgeted: entry.totalPlannedAmount ?? entry.plannedAmount,
                actual: entry.totalActualAmount ?? entry.actualAmount,
                available: entry.totalRemainingAmount ?? entry.remainingAmount,
              })),
            ],
          ]
        : [],
    ),
  );

/**
 * The key is the id of the row, not of its account.
 */
export const getDebtPaydownAmounts = (rows: PlanningData['debtPaydownMonthlyBudgetAmounts'] = []): AmountsByMonth =>
  Object.fromEntries(
    rows.map(({ id, monthlyAmounts }) => [
      id,
      byMonth(monthlyAmounts, ({ plannedAmount, nextPlannedAmount, actualAmount, remainingAmount }) => ({
        budgeted: plannedAmount,
        nextBudgeted: nextPlannedAmount,
        actual: actualAmount,
        available: remainingAmount,
      })),
    ]),
  );
