import { masked, PERCENT_MASK } from '@/lib/privacy/formatMasks';
import { getSavingsGoalProgressPercent } from '@common/lib/savingsGoals/amounts';

/** "42%", and "99.6%" for a goal just short of its target. */
export const formatGoalProgress = masked(
  (goal: Parameters<typeof getSavingsGoalProgressPercent>[0]) => `${getSavingsGoalProgressPercent(goal)}%`,
  PERCENT_MASK,
);
