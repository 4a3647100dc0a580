/*
 * Turns a goal's archive date, status, type and target date into the label, colours, icon and
 * flags of its display. The cases are tried in a fixed order: the archive date, then the goals
 * without a pill, then the table of looks by status. A passed target date replaces just the label
 * that the table gave.
 */
import { GoalStatus } from '@common/generated/graphql';
import { getTodayISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { isRetirementOrEducationGoal } from './goalKinds';

interface GoalWithStatus {
  archivedAt?: Maybe<string>;
  status?: Maybe<GoalStatus>;
  type?: Maybe<string>;
  /** The last day of its month. */
  targetDate?: Maybe<string>;
}

/** Whether an unfinished goal has outlived its date, so that no plan can reach it any more. */
export const isTargetDatePassed = ({ archivedAt, status, targetDate }: GoalWithStatus) =>
  !archivedAt && status !== GoalStatus.COMPLETED && !!targetDate && targetDate < getTodayISODate();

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
  // The archive date wins over the status, so a completed goal that was archived later reads
  // "Archived" and has isComplete false.
  const isArchived = !!goal.archivedAt;
  if (isArchived) return { ...ARCHIVED_LOOK, icon: undefined, isComplete: false, isArchived, shouldShowPill: true };

  // Retirement and education goals show no status while growth rates are off, even if they have
  // one. The progress bar still gets a colour.
  if (!goal.status || (isRetirementOrEducationGoal(goal) && !isGrowthRatesEnabled)) {
    return { progressColor: 'progress.success', isComplete: false, isArchived, shouldShowPill: false } as const;
  }

  const isComplete = goal.status === GoalStatus.COMPLETED;
  const icon = isComplete ? ('check' as const) : undefined;
  const look = LOOKS[goal.status];
  // The colours stay those of the status: an at-risk goal past its date keeps the warning look. A
  // completed goal keeps its own label, as isTargetDatePassed excludes it.
  const label = isTargetDatePassed(goal) ? 'Date passed' : look.label;
  return { ...look, label, icon, isComplete, isArchived, shouldShowPill: true };
}
