import { GoalStatus } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { isRetirementOrEducationGoal } from './goalKinds';

interface GoalWithStatus {
  archivedAt?: Maybe<string>;
  status?: Maybe<GoalStatus>;
  type?: Maybe<string>;
}

const ARCHIVED_LOOK = {
  label: 'Archived',
  backgroundColor: 'background.tertiary',
  textColor: 'content.secondary',
  progressColor: undefined,
} as const;

const LOOKS = {
  [GoalStatus.ON_TRACK]: {
    label: 'On track',
    backgroundColor: 'background.success',
    textColor: 'content.success',
    progressColor: 'progress.success',
  },
  [GoalStatus.AHEAD]: {
    label: 'Ahead',
    backgroundColor: 'background.info',
    textColor: 'content.info',
    progressColor: 'progress.info',
  },
  [GoalStatus.AT_RISK]: {
    label: 'At risk',
    backgroundColor: 'background.warning',
    textColor: 'content.warning',
    progressColor: 'progress.warning',
  },
  [GoalStatus.COMPLETED]: {
    label: 'Completed',
    backgroundColor: 'background.success',
    textColor: 'content.success',
    progressColor: 'progress.success',
  },
  [GoalStatus.ARCHIVED]: ARCHIVED_LOOK,
} as const;

/** The status pill and the colour of the progress bar. Only a goal with a known status has a pill. */
export function getSavingsGoalStatusInfo(
  goal: GoalWithStatus,
  { isGrowthRatesEnabled = false }: { isGrowthRatesEnabled?: boolean } = {},
) {
  const isArchived = !!goal.archivedAt;
  if (isArchived) return { ...ARCHIVED_LOOK, icon: undefined, isComplete: false, isArchived, shouldShowPill: true };

  if (!goal.status || (isRetirementOrEducationGoal(goal) && !isGrowthRatesEnabled)) {
    return { progressColor: 'progress.success', isComplete: false, isArchived, shouldShowPill: false } as const;
  }

  const isComplete = goal.status === GoalStatus.COMPLETED;
  const icon = isComplete ? ('check' as const) : undefined;
  return { ...LOOKS[goal.status], icon, isComplete, isArchived, shouldShowPill: true };
}
