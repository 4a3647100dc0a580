/*
 * Takes the member's own words for the 'other' priority and saves them together with all the ids
 * chosen on the previous screen. The goals and ids arrive as props and are combined with the text
 * only on submit.
 */
import { object, string } from 'yup';
import { ONBOARDING } from '@common/copy/onboarding';
import { MAX_OTHER_PRIORITY_LENGTH } from '@common/rules/limits';
import { StepPage } from '@/components/pages/StepPage';
import { OwnWordsForm } from './OwnWordsForm';
import { formatFinancialPrioritiesMutationInput, type FinancialGoals } from './priorities';
import type { FollowUpProps } from './steps';
import { useSavePriorities } from './useSaveAnswers';

const COPY = ONBOARDING.PRIORITIES;
/**
 * The trim comes before the required check, so a text of nothing but spaces becomes empty and is
 * refused with this message.
 */
const SCHEMA = object({ otherText: string().trim().required('Please describe your financial priority') });

type Props = FollowUpProps & { financialGoals: FinancialGoals; selectedIds: string[] };

export function OtherFinancialPriorityScreen({ financialGoals, selectedIds, skipVerification, ...step }: Props) {
  const save = useSavePriorities(skipVerification);
  return (
    <StepPage {...step} title={COPY.TITLE} subtitle={COPY.SUBTITLE}>
      <OwnWordsForm
        label="Your financial priority"
        placeholder="Your message goes here..."
        maxLength={MAX_OTHER_PRIORITY_LENGTH}
        schema={SCHEMA}
        onSubmit={(text) => save(formatFinancialPrioritiesMutationInput(financialGoals, selectedIds, text))}
      />
    </StepPage>
  );
}
