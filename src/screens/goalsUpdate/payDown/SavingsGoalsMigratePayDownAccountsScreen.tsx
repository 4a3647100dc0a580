/*
 * Lets the user choose which debts take part in the pay-down plan. It passes all debt accounts to
 * the switches, excluded ones too, so that those can be switched back on. Continue just moves on
 * to the details step, which lists the debts that aren't excluded.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { PayDownAccountSwitches } from '@/screens/debtPaydown/components/PayDownAccountSwitches';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { StepFrame } from '../components/StepFrame';
import { SavingsGoalsMigratePayDownAccountDetailsScreenRoute } from '../routes';

const { PROMPT, DESCRIPTION } = SAVINGS_GOALS.EDIT_PAY_DOWN_ACCOUNTS_MODAL;

/** Which debts take part in the plan. */
export function SavingsGoalsMigratePayDownAccountsScreen() {
  const { push } = useNavigation();
  const { debtAccounts, loading } = useLegacyGoalsState();
  return (
    <StepFrame
      title={PROMPT}
      subtitles={[DESCRIPTION]}
      isLoading={loading}
      onContinue={() => push(SavingsGoalsMigratePayDownAccountDetailsScreenRoute)}
    >
      <PayDownAccountSwitches accounts={debtAccounts ?? []} />
    </StepFrame>
  );
}
