/*
 * Boils the flags, the latest run and the insights down to one state, and maps a state to the card
 * that stands in for results. getInsightsState returns at the first match, so the order of its
 * checks is their priority. Both steps depend on their arguments alone and keep nothing between
 * calls.
 */
import type { IconName } from '@/components/kit/media/Icon';
import { CONTINUOUS_MONITORING_ONBOARDING } from '@common/copy/continuousMonitoringOnboarding';
import { FOUND_MONEY_WIDGET } from '@common/copy/foundMoneyWidget';
import { InsightStatusEnum, RunStatusEnum } from '@common/generated/graphql';
import { isActive } from './constants';

export enum InsightsState {
  Error = 'error',
  RunFailed = 'runFailed',
  Generating = 'generating',
  HasOpportunities = 'hasOpportunities',
  AllCompleted = 'allCompleted',
  NoOpportunities = 'noOpportunities',
  NothingToCheck = 'nothingToCheck',
  Onboarding = 'onboarding',
}

interface Inputs {
  isOptedIn: boolean;
  isOptingIn: boolean;
  isGenerating: boolean;
  latestRunStatus: RunStatusEnum | null;
  isLatestRunOnNothing: boolean;
  hasError: boolean;
  insights: readonly { status: InsightStatusEnum }[];
  /**
   * Given apart from insights, so AllCompleted doesn't depend on completed ones being in that
   * list.
   */
  completedInsightCount: number;
}

export function getInsightsState({ insights, completedInsightCount, latestRunStatus, ...flags }: Inputs) {
  if (flags.hasError) return InsightsState.Error;
  // Checked before isOptedIn, so someone in the middle of opting in sees the progress instead of
  // the onboarding.
  if (flags.isOptingIn || flags.isGenerating) return InsightsState.Generating;
  if (!flags.isOptedIn) return InsightsState.Onboarding;
  const hasActive = insights.some(isActive);
  // Denied insights count as something found, so they keep a later failed or empty run from
  // showing its card.
  const hasAny =
    hasActive || completedInsightCount > 0 || insights.some(({ status }) => status === InsightStatusEnum.DENIED);
  if (!hasAny && latestRunStatus === RunStatusEnum.FAILED) return InsightsState.RunFailed;
  if (!hasAny && latestRunStatus === RunStatusEnum.COMPLETED) {
    return flags.isLatestRunOnNothing ? InsightsState.NothingToCheck : InsightsState.NoOpportunities;
  }
  if (!hasActive && completedInsightCount > 0) return InsightsState.AllCompleted;
  // Also the fallback: with no insights, a completed count of 0 and a latest run of null, none of
  // the checks above match and this is the answer.
  return InsightsState.HasOpportunities;
}

export interface StateCardContent {
  icon: IconName;
  iconVariant: 'secondary' | 'success';
  title: string;
  description: string;
}

const ONBOARDING_LOADING_CONTENT: StateCardContent = {
  icon: 'dollar-sign',
  iconVariant: 'secondary',
  title: CONTINUOUS_MONITORING_ONBOARDING.LOADING_TITLE,
  description: CONTINUOUS_MONITORING_ONBOARDING.LOADING_DESCRIPTION,
};

const RUN_FAILED_CONTENT: StateCardContent = {
  icon: 'clock',
  iconVariant: 'secondary',
  title: FOUND_MONEY_WIDGET.RUN_FAILED_TITLE,
  description: FOUND_MONEY_WIDGET.RUN_FAILED_DESCRIPTION,
};

const NO_OPPORTUNITIES_CONTENT: StateCardContent = {
  icon: 'lightbulb-filled',
  iconVariant: 'success',
  title: FOUND_MONEY_WIDGET.NO_OPPORTUNITIES_EMPTY_TITLE,
  description: FOUND_MONEY_WIDGET.NO_OPPORTUNITIES_EMPTY_DESCRIPTION,
};

const NOTHING_TO_CHECK_CONTENT: StateCardContent = {
  icon: 'clock',
  iconVariant: 'secondary',
  title: FOUND_MONEY_WIDGET.NOTHING_TO_CHECK_TITLE,
  description: FOUND_MONEY_WIDGET.NOTHING_TO_CHECK_DESCRIPTION,
};

/** What stands in place of insights while there are none; nothing in every other state. */
export function getStateCardContent(state: InsightsState, isGeneratingOverdue = false) {
  if (state === InsightsState.Generating) {
    // An overdue run borrows the card of a failed one, while the state itself stays Generating.
    return isGeneratingOverdue ? RUN_FAILED_CONTENT : ONBOARDING_LOADING_CONTENT;
  }
  if (state === InsightsState.RunFailed) return RUN_FAILED_CONTENT;
  if (state === InsightsState.NothingToCheck) return NOTHING_TO_CHECK_CONTENT;
  // On undefined AdviceScreen goes on to the results, and AdviceStateView draws nothing.
  return state === InsightsState.NoOpportunities ? NO_OPPORTUNITIES_CONTENT : undefined;
}
