import { DateTime } from 'luxon';
import {
  GoalStatus,
  type Common_SavingsGoalBudgetAmountsWithRecommendationQuery as PlanAnswer,
} from '@common/generated/graphql';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { parseISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { GoalObjective, isRetirementOrEducationGoal } from './goalKinds';

const DAYS_IN_A_MONTH = 30;

interface PlannedGoal {
  targetDate?: Maybe<string>;
  targetAmount?: Maybe<number>;
  status?: Maybe<GoalStatus>;
  currentMonthActualBudgetAmount?: Maybe<number>;
  isSinkingFund?: Maybe<boolean>;
  netContributionWithSpending?: Maybe<number>;
  netContributionWithoutSpending?: Maybe<number>;
}

/** The whole amount to save each month to reach the target on time; nothing without a target that lies ahead. */
export function getMinimumMonthlyContribution(goal: PlannedGoal): number | undefined {
  if (!goal.targetDate || !goal.targetAmount || goal.status === GoalStatus.COMPLETED) return undefined;

  // Once something was put aside this month, the next contribution is due in the next one.
  const hasContributed = (goal.currentMonthActualBudgetAmount ?? 0) > 0;
  const start = DateTime.now()
    .startOf('month')
    .plus({ months: hasContributed ? 1 : 0 });
  const end = parseISODate(goal.targetDate).endOf('month');
  const monthCount = Math.round(end.diff(start).as('days') / DAYS_IN_A_MONTH);
  if (monthCount <= 0) return undefined;

  const saved = goal.isSinkingFund ? goal.netContributionWithSpending : goal.netContributionWithoutSpending;
  return Math.max(0, Math.ceil((goal.targetAmount - (saved ?? 0)) / monthCount));
}

const noForecastYet = (kind: string) => `Forecasting isn't available yet for ${kind} goals. Coming soon.`;

/** Whether the target date of a goal's form can be filled in, and why not. */
export function getTargetDateFieldProps({
  goal,
  values,
  isGrowthRatesEnabled,
}: {
  goal: { type?: Maybe<string> };
  values: { targetAmount?: Maybe<number> };
  isGrowthRatesEnabled: boolean;
}) {
  if (isRetirementOrEducationGoal(goal) && !isGrowthRatesEnabled) {
    const kind = goal.type === GoalObjective.Retirement ? 'retirement' : 'education';
    return { disabled: true, placeholder: noForecastYet(kind) };
  }
  if (!values.targetAmount) return { disabled: true, placeholder: 'Target amount required' };
  return { disabled: false, placeholder: undefined };
}

/** What is planned for one month from one account, or without `accountId` from no account in particular. */
export interface PlannedContribution {
  accountId: string | null;
  accountName: string;
  accountIcon: string | null;
  accountLogoUrl: string | null;
  plannedAmount: number;
  /** For the month that follows. */
  nextPlannedAmount?: number;
  recommendedAmount: number | null;
  growthRate: number | null;
}

/** An amount entered for an account, or for none. */
export interface ContributionValue {
  accountId: string | null;
  amount: number;
}

/** One row for each account with a plan, and last the general one; none before the answer. */
export function getPlannedContributions(answer: PlanAnswer | undefined): PlannedContribution[] {
  const [month, next] = answer?.savingsGoal?.monthlyBudgetAmounts ?? [];
  if (!answer || !month) return [];

  const getRecommendedAmount = (accountId: string | null) =>
    answer.goalRecommendedMonthlyContributions.find(({ account }) => (account?.id ?? null) === accountId)
      ?.recommendedMonthlyAmount ?? null;
  const ofAccounts = month.accountBreakdown.map(({ account, plannedAmount }) => ({
    accountId: account.id,
    accountName: account.displayName,
    accountIcon: account.icon ?? null,
    accountLogoUrl: account.logoUrl ?? null,
    plannedAmount,
    nextPlannedAmount:
      next && (next.accountBreakdown.find((each) => each.account.id === account.id)?.plannedAmount ?? 0),
    recommendedAmount: getRecommendedAmount(account.id),
    growthRate: account.growthRate ?? null,
  }));
  const general = {
    accountId: null,
    accountName: SAVINGS_GOALS.MONTHLY_CONTRIBUTIONS.GENERAL_CONTRIBUTION_LABEL,
    accountIcon: 'layers',
    accountLogoUrl: null,
    plannedAmount: month.plannedAmount,
    nextPlannedAmount: next?.plannedAmount,
    recommendedAmount: getRecommendedAmount(null),
    growthRate: null,
  };
  return [...ofAccounts, general];
}
