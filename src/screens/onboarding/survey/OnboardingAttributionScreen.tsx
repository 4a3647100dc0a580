/*
 * Asks for one attribution channel out of those the query returns, in shuffled order. A tap saves
 * the channel at once, except that 'other' and 'ai' lead to a follow-up screen which does the
 * saving. Until the channels are there, the pending view takes their place.
 */
import { useMemo } from 'react';
import { StepPage } from '@/components/pages/StepPage';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { ONBOARDING } from '@common/copy/onboarding';
import { shuffleArrayWithFixedLastOption } from '@common/lib/random';
import { AIFollowUpOnboardingAttributionScreenRoute, OtherOnboardingAttributionScreenRoute } from '../routes';
import { AnswersPending } from './AnswersPending';
import { GET_USER_REPORTED_ATTRIBUTION_CHANNELS_QUERY } from './documents';
import { OneTapAnswers } from './OneTapAnswers';
import { getSurveyStep, type SurveyProps } from './steps';
import { useSaveAttribution } from './useSaveAnswers';

export function OnboardingAttributionScreen({ skipVerification }: SurveyProps) {
  const { push } = useNavigation();
  const save = useSaveAttribution(skipVerification);
  const query = useQuery(GET_USER_REPORTED_ATTRIBUTION_CHANNELS_QUERY);
  const step = getSurveyStep('attribution', skipVerification);

  // People favour the first answers, so none keeps its place.
  const channels = query.data?.userReportedOnboardingAttributionChannels;
  // Memoized so that a render doesn't shuffle the answers again under the person's finger; a new
  // order comes with a new channels array. While channels is undefined, so is the result, which
  // selects the pending view.
  const answers = useMemo(() => channels && shuffleArrayWithFixedLastOption(channels, 'other', 'name'), [channels]);

  function answer(name: string) {
    const followUp = { ...step, skipVerification };
    // The channel's name goes along because the next screen saves the text under it.
    if (name === 'other') return push(OtherOnboardingAttributionScreenRoute, { ...followUp, otherPriorityName: name });
    if (name === 'ai') return push(AIFollowUpOnboardingAttributionScreenRoute, followUp);
    return save(name);
  }

  return (
    <StepPage {...step} title={ONBOARDING.ATTRIBUTION.TITLE}>
      {answers ? <OneTapAnswers answers={answers} onAnswer={answer} /> : <AnswersPending {...query} />}
    </StepPage>
  );
}
