/*
 * Works out a goal's status info, with growth rates counted only while the household's savings
 * goals status is "on".
 */
import { getSavingsGoalStatusInfo } from '@common/lib/savingsGoals/statusInfo';
import { useSavingsGoalsFeatureStatus } from './useSavingsGoalsFeatureStatus';

export const useSavingsGoalStatusInfo = (goal: Parameters<typeof getSavingsGoalStatusInfo>[0]) => {
  const { isGrowthRatesEnabled } = useSavingsGoalsFeatureStatus();
  return getSavingsGoalStatusInfo(goal, { isGrowthRatesEnabled });
};
