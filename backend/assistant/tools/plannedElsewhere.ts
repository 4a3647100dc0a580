import { sumBy } from 'es-toolkit';
import { readBudget as readDebtBudget } from '../../debtPaydown/budget.ts';
import { listEarlierGoals } from '../../earlierGoals/earlierGoals.ts';
import { loadPlans, plannedIn } from '../../earlierGoals/plans.ts';
import { hasEarlierGoals } from '../../earlierGoals/updateState.ts';
import type { Scope } from '../../frame/context.ts';
import { fromCents } from '../../frame/money.ts';
import { loadFigures, sumPlanned } from '../../savingsGoals/figures.ts';
import { listGoals } from '../../savingsGoals/goals.ts';

/** What a month's plan has for the goals and the debts, in dollars. As on the budget's page, earlier goals pay the debts as well. */
export async function readPlannedElsewhere(scope: Scope, month: string) {
  const isActive = ({ archivedAt }: { archivedAt: string | null }) => !archivedAt || archivedAt >= month;
  if (await hasEarlierGoals(scope)) {
    const goals = (await listEarlierGoals(scope)).filter(isActive);
    const plans = await Promise.all(goals.map(({ id }) => loadPlans(scope, id)));
    return { goals: fromCents(sumBy(plans, (plan) => plannedIn(plan, month) ?? 0)), debts: 0 };
  }
  const goals = (await listGoals(scope)).filter(isActive);
  const figures = await Promise.all(goals.map(({ id }) => loadFigures(scope, id)));
  const debts = await readDebtBudget(scope, { startMonth: month, endMonth: month });
  return {
    goals: fromCents(sumBy(figures, (each) => sumPlanned(each?.budgetOf(month) ?? []))),
    debts: sumBy(debts, ({ monthlyAmounts: [amounts] }) => amounts?.plannedAmount ?? 0),
  };
}
