import { useMutation } from '@/lib/graphQl/useMutation';
import { OnboardingEventNames } from '@common/constants/analytics';
import { SET_ONBOARDING_COMPLETED_MUTATION } from './documents';

interface Options {
  track?: (eventName: string) => void;
  onError?: (error: unknown) => void;
}

/** Marks the household as set up. A refusal rejects; a failed request goes to `onError` instead, if there is one. */
export function useCompleteOnboarding({ track, onError }: Options = {}) {
  const [markCompleted, { loading }] = useMutation(SET_ONBOARDING_COMPLETED_MUTATION);

  async function completeOnboarding() {
    const answer = await markCompleted({ variables: { hasCompletedOnboarding: true } }).catch(onError);
    const errors = answer?.data?.updateHouseholdProfile?.errors;
    if (errors) throw new Error(errors.message || 'Unknown error');
    track?.(OnboardingEventNames.CompletedOnboarding);
  }

  return { completeOnboarding, loading };
}
