import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import type { SetUserOnboardingFinancialGoalInput } from '@common/generated/graphql';
import { OnboardingAttributionScreenRoute, ProfileRegisterScreenRoute } from '../routes';
import { SET_ONBOARDING_FINANCIAL_GOALS_MUTATION, SET_USER_REPORTED_ATTRIBUTION_CHANNELS_MUTATION } from './documents';

/** Stores the priorities and opens the next question; rejects when they weren't stored. */
export function useSavePriorities(skipVerification?: boolean) {
  const { push } = useNavigation();
  const save = useWrite(SET_ONBOARDING_FINANCIAL_GOALS_MUTATION);
  return async (input: SetUserOnboardingFinancialGoalInput[]) => {
    await save({ input });
    push(OnboardingAttributionScreenRoute, { skipVerification });
  };
}

/** Stores a channel, with its follow-up answer if there is one, and opens the next question; rejects likewise. */
export function useSaveAttribution(skipVerification?: boolean) {
  const { push } = useNavigation();
  const save = useWrite(SET_USER_REPORTED_ATTRIBUTION_CHANNELS_MUTATION);
  return async (channel: string, detail?: string) => {
    await save({ priorities: detail ? [channel, detail] : [channel] });
    push(ProfileRegisterScreenRoute, { skipVerification });
  };
}
