/*
 * Lists the goals that the update made, each with its planned monthly amount and a status pill.
 * Pressing a row opens a modal for that goal, while continuing moves on to the debt intro or,
 * without debt accounts, to the finish step. The rows come from `useNewGoals`, the choice of the
 * next step from the legacy goals state.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { SavingsGoalsMigrateBudgetGoalScreenRoute } from '@/screens/savingsGoals/routes';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { StatusPill } from '@/screens/savingsGoals/shared/SavingsGoalStatusPill';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { getSavingsGoalStatusInfo } from '@common/lib/savingsGoals/statusInfo';
import { GoalRow } from '../components/GoalRow';
import { StepFrame } from '../components/StepFrame';
import { SavingsGoalsMigrateFinishScreenRoute, SavingsGoalsMigratePayDownIntroScreenRoute } from '../routes';
import { useNewGoals } from '../useNewGoals';

/** What goes to each new goal in a month. */
export function SavingsGoalsMigrateSaveUpBudgetScreen() {
  const { push, showModal } = useNavigation();
  // The goal list makes the same choice when it skips this step, so a change to what follows has
  // to be made in both.
  const { hasDebtAccounts } = useLegacyGoalsState();
  // Renamed to match the option that `getSavingsGoalStatusInfo` takes. The goal list pushes this
  // step only when the same flag is on.
  const { isGrowthRatesFlagOn: isGrowthRatesEnabled } = useSavingsGoalsFeatureStatus();
  const { goals, isLoading } = useNewGoals();
  return (
    <StepFrame
      title="Review your monthly contributions"
      subtitles={['These amounts are part of your budget from this month on.']}
      isLoading={isLoading}
      onContinue={() =>
        push(hasDebtAccounts ? SavingsGoalsMigratePayDownIntroScreenRoute : SavingsGoalsMigrateFinishScreenRoute)
      }
    >
      {goals.map((goal) => (
        <GoalRow
          key={goal.id}
          goal={goal}
          detail={`${formatCurrencyNoCents(goal.plannedMonthlyContribution)} / mo.`}
          pill={<StatusPill status={getSavingsGoalStatusInfo(goal, { isGrowthRatesEnabled })} />}
          onPress={() => showModal(SavingsGoalsMigrateBudgetGoalScreenRoute, { goalId: goal.id })}
        />
      ))}
    </StepFrame>
  );
}
