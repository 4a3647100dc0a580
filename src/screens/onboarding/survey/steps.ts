import { ONBOARDING_STEP_COUNT, ONBOARDING_STEP_COUNT_FEDERATED } from '@common/constants/onboarding';

export interface SurveyProps {
  /** The member came through Apple or Google, which spares them the code and the password. */
  skipVerification?: boolean;
}

/** A follow-up question shows the step of the question that led to it. */
export interface FollowUpProps extends SurveyProps {
  currentStep: number;
  stepCount: number;
}

const STEPS_LEFT = { priorities: 2, attribution: 1, profile: 0 };

/** The survey is the last three steps of either sign-up. */
export function getSurveyStep(question: keyof typeof STEPS_LEFT, skipVerification = false) {
  const stepCount = skipVerification ? ONBOARDING_STEP_COUNT_FEDERATED : ONBOARDING_STEP_COUNT;
  return { currentStep: stepCount - STEPS_LEFT[question], stepCount };
}
