/*
 * Takes the member's own words about where they came from and saves them together with the channel
 * name it was opened with.
 */
import { ONBOARDING } from '@common/copy/onboarding';
import { StepPage } from '@/components/pages/StepPage';
import { OwnWordsForm } from './OwnWordsForm';
import type { FollowUpProps } from './steps';
import { useSaveAttribution } from './useSaveAnswers';

const COPY = ONBOARDING.ATTRIBUTION;

/**
 * The attribution question passes the tapped channel's name here, which is 'other'.
 */
type Props = FollowUpProps & { otherPriorityName: string };

export function OtherOnboardingAttributionScreen({ otherPriorityName, skipVerification, ...step }: Props) {
  const save = useSaveAttribution(skipVerification);
  return (
    <StepPage {...step} title={COPY.TITLE}>
      <OwnWordsForm
        label={COPY.TITLE}
        placeholder={COPY.OTHER_INPUT_PLACEHOLDER}
        onSubmit={(text) => save(otherPriorityName, text)}
      />
    </StepPage>
  );
}
