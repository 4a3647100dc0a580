/*
 * Introduces flexible budgeting in two settings that share the same content: a step of the setup
 * flow, which leads on to the variabilities step, and a plain modal with neither step nor next
 * button.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { RowGroup } from '@/components/forms/RowGroup';
import { Markdown } from '@/components/kit/text/Markdown';
import { PageBody } from '@/components/pages/PageBody';
import { useNavigation } from '@/navigation/useNavigation';
import { BUDGET } from '@common/copy/budget';
import { BudgetOnboardingVariabilitiesRoute } from '../routes';
import { BudgetOnboardingScreen, type BudgetOnboardingStepProps } from './BudgetOnboardingScreen';
import { OnboardingFlexIntroduction } from './OnboardingFlexIntroduction';
import { BudgetOnboardingStep } from './steps';

/**
 * The description is Markdown; each double hyphen with a space on both sides is turned into a dash
 * before it is rendered.
 */
const { TITLE, DESCRIPTION } = BUDGET.ONBOARDING.FLEX_INTRODUCTION;

/**
 * Passes isExistingUser on untouched, even when undefined, so the next step gets the same answer.
 */
export function BudgetOnboardingFlexIntroduction({ isExistingUser }: BudgetOnboardingStepProps) {
  const { push } = useNavigation();
  return (
    <BudgetOnboardingScreen
      step={BudgetOnboardingStep.FlexIntroduction}
      title={TITLE}
      description={<Markdown textColor="content.secondary">{DESCRIPTION.replaceAll(' -- ', ' – ')}</Markdown>}
      onNext={() => push(BudgetOnboardingVariabilitiesRoute, { isExistingUser })}
    >
      <RowGroup>
        <OnboardingFlexIntroduction />
      </RowGroup>
    </BudgetOnboardingScreen>
  );
}

export function BudgetOnboardingFlexIntroductionModal() {
  return (
    <Screen>
      <PageBody>
        <RowGroup>
          <OnboardingFlexIntroduction />
        </RowGroup>
      </PageBody>
    </Screen>
  );
}
