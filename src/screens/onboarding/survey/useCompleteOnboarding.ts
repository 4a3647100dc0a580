import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { OnboardingEventNames } from '@common/constants/analytics';
import { SET_ONBOARDING_COMPLETED_MUTATION } from './documents';

interface Options {
  track?: (eventName: string) => void;
  onError?: (error: unknown) => void;
}

/** Marks the household as set up. A refusal rejects; a failed request goes to `onError` instead, if there is one. */
export function useCompleteOnboarding({ track, onError }: Options = {}) {
  const markCompleted = useWrite(SET_ONBOARDING_COMPLETED_MUTATION, { resolvesRefusals: true });

  const [loading, completeOnboarding] = useLoading(async () => {
    const payload = await markCompleted({ hasCompletedOnboarding: true }).catch(onError);
    if (payload?.errors) throw new Error(payload.errors.message || 'Unknown error');
    track?.(OnboardingEventNames.CompletedOnboarding);
  });

  return { completeOnboarding, loading };
}
