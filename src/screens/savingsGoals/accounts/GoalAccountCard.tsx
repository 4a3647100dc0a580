/*
 * Shows one account with its balance and a switch for using it toward goals. Switching on writes
 * at once, while switching off first looks at whether goals hold money in the account and, if so,
 * hands over to a confirmation modal. The full balance option is mounted only while the switch is
 * on.
 */
import { View } from 'react-native';
import { Switch } from '@/components/kit/inputs/Switch';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { UPDATE_SAVINGS_GOAL_ACCOUNT_INCLUDE_IN_GOAL_CONTRIBUTIONS } from '../shared/documents';
import { TurnOffGoalAccountConfirmationScreenRoute } from '../routes';
import { GoalAccountUseFullBalanceCheckbox } from './GoalAccountUseFullBalanceCheckbox';
import type { GoalAccount } from './useAccountUseFullBalance';

export function GoalAccountCard({ account }: { account: GoalAccount }) {
  const { showModal } = useNavigation();
  const updateAccount = useWrite(UPDATE_SAVINGS_GOAL_ACCOUNT_INCLUDE_IN_GOAL_CONTRIBUTIONS);
  const { id, displayName, displayBalance, includeInGoalContributions, goalAllocatedAmount } = account;
  // A missing value counts as off.
  const isOn = !!includeInGoalContributions;

  function toggle(isIncluded: boolean) {
    // With 5000 allocated, switching off opens the modal and returns before any write. With 0 or
    // null allocated, it falls through to the plain update. Switching on is never held up.
    if (!isIncluded && (goalAllocatedAmount ?? 0) > 0) {
      // The switch takes its value from the account, so nothing needs undoing here if the modal is
      // cancelled.
      showModal(TurnOffGoalAccountConfirmationScreenRoute, { account });
      return;
    }
    // The optimistic response carries the type name and id so that Apollo can match it to the
    // cached account and flip the switch before the server answers. If the write fails, that layer
    // is dropped and the alert explains why the switch went back.
    updateAccount(
      { input: { accountId: id, includeInGoalContributions: isIncluded } },
      {
        optimisticResponse: {
          updateAccountIncludeInGoals: {
            __typename: 'UpdateAccountIncludeInGoals',
            account: { __typename: 'Account', id, includeInGoalContributions: isIncluded },
            errors: null,
          },
        },
      },
    ).catch(alertFailedWrite);
  }

  return (
    <View role="group" aria-label={displayName} className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <View className="flex-row items-center gap-sm p-default">
        <BorderedAccountLogo account={account} size={40} />
        <View className="flex-1">
          <QelText numberOfLines={1} weight="medium">
            {displayName}
          </QelText>
          <QelText size="sm" color="secondary" className="tabular-nums">
            {`Balance: ${formatCurrency(displayBalance)}`}
          </QelText>
        </View>
        <Switch small value={isOn} aria-label={`Use ${displayName} for goals`} onValueChange={toggle} />
      </View>
      {isOn && (
        <View className="border-t border-divider-primary">
          <GoalAccountUseFullBalanceCheckbox account={account} />
        </View>
      )}
    </View>
  );
}
