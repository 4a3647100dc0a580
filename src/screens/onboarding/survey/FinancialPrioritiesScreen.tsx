/*
 * Lets the member pick several priorities, then saves them or, if the 'other' goal is among them,
 * moves on to ask for their own words. The outer screen runs the query and shows the pending state
 * until there is data. The inner component is mounted only with the goals in hand, so its
 * selection can start from the earlier answers.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { StepPage } from '@/components/pages/StepPage';
import { toggleValue } from '@/components/qel/compound/toggleValue';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { SignupButton } from '@/screens/auth/components/SignupButton';
import { ONBOARDING } from '@common/copy/onboarding';
import { OtherFinancialPriorityScreenRoute } from '../routes';
import { AnswersPending } from './AnswersPending';
import { GET_ONBOARDING_FINANCIAL_GOALS_QUERY } from './documents';
import { OnboardingChoiceButton } from './OnboardingChoiceButton';
import {
  formatFinancialPrioritiesMutationInput,
  getUserSelectedFinancialGoalsIds,
  isOtherFinancialGoalOptionSelected,
  type FinancialGoals,
} from './priorities';
import { getSurveyStep, type FollowUpProps, type SurveyProps } from './steps';
import { useAnswerOnce } from './useAnswerOnce';
import { useSavePriorities } from './useSaveAnswers';

const COPY = ONBOARDING.PRIORITIES;

function Priorities({ financialGoals, ...step }: FollowUpProps & { financialGoals: FinancialGoals }) {
  const { push } = useNavigation();
  const save = useSavePriorities(step.skipVerification);
  // The earlier choice shows until the person changes it.
  const [changedIds, setChangedIds] = useState<string[]>();
  // undefined means nothing was changed yet, while an empty list is a choice of its own. If the
  // saved ids are ['a'] and the person clears that goal, changedIds is [] and ?? keeps it, so the
  // saved choice doesn't come back and the button is disabled.
  const selectedIds = changedIds ?? getUserSelectedFinancialGoalsIds(financialGoals);

  // With 'other' selected, nothing is saved here. The goals and ids travel on as props, so the
  // next screen can build the whole input, text included, without running the query again.
  const [submitted, submit] = useAnswerOnce((ids: string[]) =>
    isOtherFinancialGoalOptionSelected(financialGoals, ids)
      ? push(OtherFinancialPriorityScreenRoute, { ...step, financialGoals, selectedIds: ids })
      : save(formatFinancialPrioritiesMutationInput(financialGoals, ids)),
  );

  return (
    <>
      <View role="group" aria-label={COPY.TITLE} className="gap-xs">
        {financialGoals.onboardingFinancialGoals.map(({ id, name }) => (
          <OnboardingChoiceButton
            key={id}
            role="checkbox"
            aria-checked={selectedIds.includes(id)}
            value={selectedIds.includes(id)}
            onPress={() => setChangedIds(toggleValue(selectedIds, id, true))}
          >
            {name}
          </OnboardingChoiceButton>
        ))}
      </View>
      <SignupButton
        isLoading={!!submitted}
        disabled={selectedIds.length === 0 || !!submitted}
        onPress={() => submit(selectedIds)}
      >
        Continue
      </SignupButton>
    </>
  );
}

export function FinancialPrioritiesScreen({ skipVerification }: SurveyProps) {
  // Data decides first: once it is there the answers show, whatever the query's other fields say.
  // AnswersPending handles only the time without data.
  const query = useQuery(GET_ONBOARDING_FINANCIAL_GOALS_QUERY);
  // The same step values go to this page and, through Priorities, to the follow-up, which passes
  // them to its own StepPage. Both pages therefore show as the same step.
  const step = getSurveyStep('priorities', skipVerification);
  return (
    <StepPage {...step} title={COPY.TITLE} subtitle={COPY.CHOOSE}>
      {query.data ? (
        <Priorities {...step} skipVerification={skipVerification} financialGoals={query.data} />
      ) : (
        <AnswersPending {...query} />
      )}
    </StepPage>
  );
}
