/*
 * Shows the first setup step, where this month's income is budgeted, and leads on to the choice of
 * method. It also settles whether the user already had a budget and passes that answer to the next
 * step.
 */
import { useState } from 'react';
import { useNavigation } from '@/navigation/useNavigation';
import { BUDGET } from '@common/copy/budget';
import { CategoryGroupType } from '@common/generated/graphql';
import { BudgetOnboardingMethodChoiceRoute } from '../routes';
import { BudgetOnboardingScreen, type BudgetOnboardingStepProps } from './BudgetOnboardingScreen';
import { OnboardingBudgetExpensesFooterAccessory } from './OnboardingBudgetExpensesFooterAccessory';
import { OnboardingBudgetList } from './OnboardingBudgetList';
import { BudgetOnboardingStep } from './steps';
import { useBudgetOnboardingState } from './useBudgetOnboardingState';
import { useThisMonthBudget } from './useThisMonthBudget';

const { TITLE, DESCRIPTION } = BUDGET.ONBOARDING.INCOME;

/** A link opens this step without saying whether there is a budget, which later steps may make. */
function useIsExistingUser(wasExistingUser: boolean | undefined) {
  const { isExistingUser, isLoadingInitialData } = useBudgetOnboardingState();
  // Keeps the first firm answer. Opened by a link, this starts undefined, becomes false once
  // loading ends without a budget, and stays false even if a budget is made later.
  const [known, setKnown] = useState(wasExistingUser);
  // Setting state during render makes React render again at once; the undefined check stops it
  // from looping.
  if (known === undefined && !isLoadingInitialData) setKnown(isExistingUser);
  // Until the answer is settled, the hook's current value stands in. A known false is kept, since
  // ?? passes over only null and undefined.
  return known ?? isExistingUser;
}

export function BudgetOnboardingIncome(props: BudgetOnboardingStepProps) {
  const { push } = useNavigation();
  const isExistingUser = useIsExistingUser(props.isExistingUser);
  const { getGroups, getPlanned, ...budget } = useThisMonthBudget();

  return (
    <BudgetOnboardingScreen
      step={BudgetOnboardingStep.Income}
      title={TITLE}
      description={DESCRIPTION(isExistingUser)}
      isFlex={isExistingUser ? undefined : true}
      footer={
        <OnboardingBudgetExpensesFooterAccessory
          title="Total Budgeted Income"
          value={getPlanned(CategoryGroupType.INCOME)}
        />
      }
      onNext={() => push(BudgetOnboardingMethodChoiceRoute, { isExistingUser })}
    >
      <OnboardingBudgetList {...budget} groups={getGroups(CategoryGroupType.INCOME)} />
    </BudgetOnboardingScreen>
  );
}
