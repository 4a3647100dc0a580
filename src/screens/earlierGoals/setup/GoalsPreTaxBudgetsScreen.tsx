/*
 * Asks for the monthly contributions before taxes, for retirement goals only, as the last amounts
 * before the set-up closes. The cards save to a field of their own, apart from the ordinary
 * monthly contribution.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { GOALS } from '@common/copy/earlierGoals';
import { GoalObjective } from '@common/lib/savingsGoals/goalKinds';
import { SetupPage, type StepProps } from '../components/SetupPage';
import { GoalLoadingScreenRoute } from '../routes';
import { GoalAmountCards, useGoalAmounts } from './GoalAmountCards';

export function GoalsPreTaxBudgetsScreen({ showCloseButton = true, showNextButton = true }: StepProps) {
  const { pop, push } = useNavigation();
  // The shared hook has already dropped archived goals. The optional filter further down keeps
  // undefined as it is, so the cards can show that they are loading.
  const { goals, screenError } = useGoalAmounts();
  return (
    <SetupPage
      title={GOALS.PRE_TAX_BUDGETS.TITLE}
      subtitle={GOALS.PRE_TAX_BUDGETS.SUBTITLE}
      screenError={screenError}
      onClose={showCloseButton ? () => pop() : undefined}
      onNext={showNextButton ? () => push(GoalLoadingScreenRoute) : undefined}
    >
      <GoalAmountCards
        goals={goals?.filter(({ objective }) => objective === GoalObjective.Retirement)}
        name="plannedMonthlyPretaxContribution"
        label="Monthly amount before taxes"
        getPlaceholder={() => '$0'}
      />
    </SetupPage>
  );
}
