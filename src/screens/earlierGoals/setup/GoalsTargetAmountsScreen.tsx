/*
 * Asks for the target of each goal or, in its other mode, for the debt it started with. Both modes
 * draw the same cards and differ in the field, the label and the copy. Next leads to the accounts.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { GOALS } from '@common/copy/earlierGoals';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';
import { SetupPage, type StepProps } from '../components/SetupPage';
import { GoalsMapAccountsScreenRoute } from '../routes';
import { GoalAmountCards, useGoalAmounts, type GoalWithAmounts } from './GoalAmountCards';

/**
 * The target of a debt goal can't be typed in. Its card is disabled and a placeholder explains
 * where the total comes from.
 */
const isDebt = ({ type }: GoalWithAmounts) => type === GoalType.Debt;

interface Props extends StepProps {
  restrictToGoalId?: string;
  /** Asks what was owed at the start, in place of the targets. */
  useStartingAmount?: boolean;
}

export function GoalsTargetAmountsScreen({
  showCloseButton = true,
  showNextButton = true,
  restrictToGoalId,
  useStartingAmount: asksForDebts = false,
}: Props) {
  const { pop, push } = useNavigation();
  const { goals, screenError } = useGoalAmounts();
  // Without restrictToGoalId every active goal is shown. With it one card is left, or none if that
  // goal is archived.
  const shown = goals?.filter(({ id }) => !restrictToGoalId || id === restrictToGoalId);
  // The mode doesn't filter by type, so a caller that wants only one debt has to name the goal.
  const { TITLE, SUBTITLE } = asksForDebts ? GOALS.STARTING_AMOUNTS : GOALS.TARGET_AMOUNTS;

  return (
    <SetupPage
      title={TITLE}
      subtitle={SUBTITLE}
      screenError={screenError}
      onClose={showCloseButton ? () => pop() : undefined}
      onNext={showNextButton ? () => push(GoalsMapAccountsScreenRoute) : undefined}
    >
      {asksForDebts ? (
        <GoalAmountCards goals={shown} name="startingAmount" label="Starting debt" />
      ) : (
        <GoalAmountCards
          goals={shown}
          name="targetAmount"
          label="Target"
          getPlaceholder={(goal) =>
            isDebt(goal) ? 'This will be the total of all balances' : GOALS.TARGET_AMOUNTS.PLACEHOLDER
          }
          isDisabled={isDebt}
        />
      )}
    </SetupPage>
  );
}
