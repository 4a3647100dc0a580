/*
 * Asks one more question after the attribution answer 'ai' and passes the tapped reply's name to
 * the save hook, along with 'ai' itself. One tap answers it.
 */
import { useEffect, useState } from 'react';
import { StepPage } from '@/components/pages/StepPage';
import { track } from '@/lib/analytics/analytics';
import { OnboardingEventNames } from '@common/constants/analytics';
import { ONBOARDING } from '@common/copy/onboarding';
import { shuffleArray } from '@common/lib/random';
import { OneTapAnswers } from './OneTapAnswers';
import type { FollowUpProps } from './steps';
import { useSaveAttribution } from './useSaveAnswers';

const COPY = ONBOARDING.ATTRIBUTION;

const ANSWERS = [
  { name: 'ai_i_asked_about_quorvan', displayName: COPY.AI_FOLLOW_UP_YES },
  { name: 'ai_recommended_quorvan', displayName: COPY.AI_FOLLOW_UP_NO },
];

export function AIFollowUpOnboardingAttributionScreen({ skipVerification, ...step }: FollowUpProps) {
  const save = useSaveAttribution(skipVerification);
  // The initializer runs once per mount, so the replies keep their order through later renders and
  // don't move when one is tapped.
  const [answers] = useState(() => shuffleArray(ANSWERS));
  // The empty dependency list reports the page view on mount and not on each render.
  useEffect(() => {
    track(OnboardingEventNames.OnboardingPageViewed, { page: 'AI Attribution Follow Up' });
  }, []);

  return (
    <StepPage {...step} title={COPY.AI_FOLLOW_UP_TITLE}>
      <OneTapAnswers answers={answers} onAnswer={(name) => save('ai', name)} />
    </StepPage>
  );
}
