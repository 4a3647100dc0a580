/*
 * Leads the user through the set-up of business tracking, one step at a time on a single screen.
 * `step` decides what is drawn, and the step components move on through the `onNext` they are
 * given; the education step's leaves the flow. `editedBusiness` puts the business form in place of
 * the step without changing `step`, so closing the form returns to where the user was. The answer
 * of the intent step is kept here until the education step needs it.
 */
import { useState } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { NavBarWithProgress } from '@/navigation/bars/NavBarWithProgress';
import { useNavigation } from '@/navigation/useNavigation';
import { useBusinessTrackingSetupIntent } from './useBusinessTrackingSetupIntent';
import { SetupSuccessStep, type SetupBenefit } from '@/screens/household/shared/SetupSuccessStep';
import type { BusinessEntityFieldsFragment } from '@common/generated/graphql';
import { BusinessEntityForm } from './form/BusinessEntityForm';
import { BusinessEntitySetupStep } from './setupSteps';
import { BusinessEntitySetupAccountsStep } from './steps/BusinessEntitySetupAccountsStep';
import { BusinessEntitySetupEducationStep } from './steps/BusinessEntitySetupEducationStep';
import { BusinessEntitySetupEntitiesStep } from './steps/BusinessEntitySetupEntitiesStep';
import { BusinessEntitySetupIntentStep } from './steps/BusinessEntitySetupIntentStep';
import { BusinessEntitySetupIntroductionStep } from './steps/BusinessEntitySetupIntroductionStep';
import { useBusinessEntitySetupFlowAnalytics } from './useBusinessEntitySetupFlowAnalytics';

const Step = BusinessEntitySetupStep;
/**
 * The order of these values is the order of progress: with six steps, the third fills 3 / 6, half
 * of the bar.
 */
const STEPS = Object.values(Step);

/**
 * A step without an entry gets no back arrow. Besides the first step these are Success and
 * Education, so the arrow can't lead back from there to the accounts.
 */
const STEP_BEFORE: { [Later in BusinessEntitySetupStep]?: BusinessEntitySetupStep } = {
  Intent: Step.Introduction,
  Entities: Step.Intent,
  Accounts: Step.Entities,
};

const BENEFITS: SetupBenefit[] = [
  {
    icon: 'folder',
    title: 'Top-level filtering',
    description: 'See accounts, assets, transactions, and cash flow per business',
  },
  {
    icon: 'pie-chart',
    title: 'Detailed reports',
    description: 'See what each business earns and spends, over any dates',
  },
  {
    icon: 'trending-up',
    title: 'Results at a glance',
    description: 'Add “Business tracking” to your dashboard to follow net income and net assets',
  },
];

interface Props {
  /** Where it was opened from. */
  source?: string;
  initialStep?: BusinessEntitySetupStep;
}

export function BusinessEntitySetupFlow({ source, initialStep = Step.Introduction }: Props) {
  const { goBack } = useNavigation();
  const [step, setStep] = useState(initialStep);
  // Undefined means no form, `'new'` an empty form, and a business the form filled with its data.
  const [editedBusiness, setEditedBusiness] = useState<BusinessEntityFieldsFragment | 'new'>();
  // Undefined until the question is answered, which differs from a no: false wins over a server
  // value of true, while undefined lets the server value through, as when the flow starts at the
  // education step.
  const [intent, setIntent] = useState<boolean>();
  const { serverPriorTracking } = useBusinessTrackingSetupIntent();
  useBusinessEntitySetupFlowAnalytics(step, source);

  const closeForm = () => setEditedBusiness(undefined);
  const previous = STEP_BEFORE[step];
  // An open form takes the arrow first: back then closes the form and leaves `step` alone.
  const back = editedBusiness ? closeForm : previous && (() => setStep(previous));

  function drawStep() {
    if (editedBusiness) {
      return (
        <BusinessEntityForm businessEntity={editedBusiness === 'new' ? undefined : editedBusiness} onDone={closeForm} />
      );
    }
    switch (step) {
      case Step.Introduction:
        return <BusinessEntitySetupIntroductionStep onNext={() => setStep(Step.Intent)} />;
      case Step.Intent:
        return <BusinessEntitySetupIntentStep onIntentSelected={setIntent} onNext={() => setStep(Step.Entities)} />;
      case Step.Entities:
        return (
          <BusinessEntitySetupEntitiesStep
            onAddEntity={() => setEditedBusiness('new')}
            onEditEntity={setEditedBusiness}
            onNext={() => setStep(Step.Accounts)}
          />
        );
      case Step.Accounts:
        return <BusinessEntitySetupAccountsStep onNext={() => setStep(Step.Success)} />;
      case Step.Success:
        return (
          <SetupSuccessStep
            loadingTitle="Setting up business tracking..."
            completeTitle="Business tracking is now set up!"
            completesAfter={3}
            benefits={BENEFITS}
            buttonTitle="Continue"
            onNext={() => setStep(Step.Education)}
          />
        );
      case Step.Education:
        return (
          <BusinessEntitySetupEducationStep
            wasAlreadyTracking={intent ?? serverPriorTracking ?? false}
            onNext={goBack}
          />
        );
    }
  }

  return (
    <Screen>
      <NavBarWithProgress
        title="Set up business tracking"
        progress={(STEPS.indexOf(step) + 1) / STEPS.length}
        left={back ? { icon: 'arrow-left', accessibilityLabel: 'Back', onPress: back } : null}
        right={{ icon: 'x', accessibilityLabel: 'Close', onPress: goBack }}
      />
      {drawStep()}
    </Screen>
  );
}
