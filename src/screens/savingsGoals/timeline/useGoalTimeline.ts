/*
 * Gathers what a goal's timeline needs and computes its points and grouping. The events come from
 * the caller; the plan is queried only with a completion date to forecast to, and the migration
 * date only if the events contain a migration. The timeline stays undefined until the events and
 * the needed queries are there.
 */
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { MIGRATED_TO_SAVINGS_GOALS_AT_QUERY } from '../shared/documents';
import { useSavingsGoalsFeatureStatus } from '../shared/useSavingsGoalsFeatureStatus';
import { Common_SavingsGoalBudgetAmountsDocument as PLAN_QUERY, GoalEventType } from '@common/generated/graphql';
import { getStartOfCurrentMonthISO } from '@common/lib/dates';
import { isRetirementOrEducationGoal } from '@common/lib/savingsGoals/goalKinds';
import {
  getTimeline,
  getTimelineGrouping,
  type TimelineEvent,
  type TimelineGoal,
} from '@common/lib/savingsGoals/timeline';

/** The points of a goal's chart, once its events and the plan up to its forecast completion are there. */
export function useGoalTimeline(goal: TimelineGoal & { id: string }, events: readonly TimelineEvent[] | undefined) {
  const { isGrowthRatesEnabled } = useSavingsGoalsFeatureStatus();
  // Over so many years, a forecast without growth would mislead.
  const canForecast = isGrowthRatesEnabled || !isRetirementOrEducationGoal(goal);
  // Null here skips the plan query and also removes the forecast from the goal handed to
  // getTimeline.
  const completionDate = canForecast ? goal.forecastedCompletionDate : null;
  // False while the events load, so the migration query waits for them.
  const wasMigrated = !!events?.some(({ type }) => type === GoalEventType.MIGRATION);

  // The empty endMonth merely fills the variable, since the query is skipped without a completion
  // date.
  const plan = useQuery(PLAN_QUERY, {
    variables: { goalId: goal.id, startMonth: getStartOfCurrentMonthISO(), endMonth: completionDate ?? '' },
    skip: !completionDate,
  });
  const migration = useQuery(MIGRATED_TO_SAVINGS_GOALS_AT_QUERY, { skip: !wasMigrated });
  useReloadOn(['goals'], () => completionDate && plan.refetch());

  // A query that isn't needed counts as ready. With no completion date and no migration this is
  // true at once.
  const isReady = (!completionDate || !!plan.data) && (!wasMigrated || !!migration.data);
  const budgetMonths = plan.data?.savingsGoal?.monthlyBudgetAmounts;
  const migratedAt = migration.data?.migratedToSavingsGoalsAt;
  // Depends on the goal and events by identity, so a caller that builds new ones on every render
  // has the points computed every time.
  const timeline = useMemo(() => {
    if (!events || !isReady) return undefined;
    const points = getTimeline({
      goal: { ...goal, forecastedCompletionDate: completionDate },
      events,
      budgetMonths: budgetMonths ?? [],
      isGrowthRatesEnabled,
      migratedAt,
    });
    return { points, grouping: getTimelineGrouping(goal, events) };
  }, [isReady, goal, completionDate, events, budgetMonths, isGrowthRatesEnabled, migratedAt]);

  // An error counts only without a timeline, so a chart that is already there survives a failed
  // reload.
  return {
    timeline,
    hasFailed: !timeline && !!(plan.error ?? migration.error),
    // Repeats only the queries in use, as a skipped one lacks the values it needs.
    retry: () => Promise.all([completionDate && plan.refetch(), wasMigrated && migration.refetch()]),
  };
}
