/** The steps of a sign-up by e-mail, and of one with Apple or Google. */
export const ONBOARDING_STEP_COUNT = 6;
export const ONBOARDING_STEP_COUNT_FEDERATED = 4;
