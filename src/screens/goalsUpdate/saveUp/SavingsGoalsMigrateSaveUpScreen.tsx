/*
 * Shows the goals that the update made with a summary of their targets, each row opening a modal
 * to edit that goal. Continuing leads to the monthly amounts, or past them when the growth rates
 * flag is off.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { SavingsGoalsMigrateEditGoalScreenRoute } from '@/screens/savingsGoals/routes';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { GoalRow } from '../components/GoalRow';
import { StepFrame } from '../components/StepFrame';
import {
  SavingsGoalsMigrateFinishScreenRoute,
  SavingsGoalsMigratePayDownIntroScreenRoute,
  SavingsGoalsMigrateSaveUpBudgetScreenRoute,
} from '../routes';
import { useNewGoals } from '../useNewGoals';
import { getTargetSummary } from './targetSummary';

const { TITLE, SUBTITLE } = SAVINGS_GOALS.MIGRATE.SAVINGS_TARGET;

/** The new savings goals, whose targets can be set right. */
export function SavingsGoalsMigrateSaveUpScreen() {
  const { push, showModal } = useNavigation();
  const { isGrowthRatesFlagOn } = useSavingsGoalsFeatureStatus();
  const { hasDebtAccounts } = useLegacyGoalsState();
  const { goals, isLoading } = useNewGoals();

  // With the flag on, the budget step follows whatever the accounts are, and it checks for debt
  // itself. With the flag off that check happens here: debt accounts lead to the debt intro, none
  // to the finish step.
  function goOn() {
    // The `return` matters: without it a second screen would be pushed on top of the first.
    if (isGrowthRatesFlagOn) return push(SavingsGoalsMigrateSaveUpBudgetScreenRoute);
    push(hasDebtAccounts ? SavingsGoalsMigratePayDownIntroScreenRoute : SavingsGoalsMigrateFinishScreenRoute);
  }

  return (
    <StepFrame title={TITLE} subtitles={[SUBTITLE]} isLoading={isLoading} onContinue={goOn}>
      {goals.map((goal) => (
        <GoalRow
          key={goal.id}
          goal={goal}
          detail={getTargetSummary(goal)}
          onPress={() => showModal(SavingsGoalsMigrateEditGoalScreenRoute, { goalId: goal.id })}
        />
      ))}
    </StepFrame>
  );
}
