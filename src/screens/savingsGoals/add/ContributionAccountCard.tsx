/*
 * Shows one chosen account with what it can give, and lets the user enter an amount, take the
 * whole balance or remove the account. The card keeps no copy of the contribution: each edit goes
 * up as a complete new object and comes back down through the props. What is available and whether
 * the whole balance may be used is worked out from the loaded entry.
 */
import { View } from 'react-native';
import { CheckboxWithLabel } from '@/components/forms/CheckboxWithLabel';
import { CurrencyInput } from '@/components/forms/CurrencyInput';
import { TextInputBordered } from '@/components/forms/TextInputBordered';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import {
  canUseEntireBalance,
  getAvailable,
  type FundingAccount,
  type InitialContribution,
} from './initialContributions';

const { TOOLTIP_TITLE, TOOLTIP_USE_ENTIRE_BALANCE_TEXT } = SAVINGS_GOALS.ADD_GOAL_CONTRIBUTIONS;

interface Props {
  entry: FundingAccount;
  goalId: string;
  contribution: InitialContribution;
  /**
   * Gets the whole contribution, not just the changed field. The account id in it must stay as it
   * is, since the parent uses it to find the one to replace.
   */
  onChange: (contribution: InitialContribution) => void;
  onRemove: () => void;
}

/** An account that holds money for the new goal: how much of it, or all. */
export function ContributionAccountCard({ entry, goalId, contribution, onChange, onRemove }: Props) {
  const { showModal } = useNavigation();
  const { account } = entry;
  // Ticking the box leaves the amount alone, so an entered 50 is back when the box is cleared
  // again. While it is ticked, the account's balance is shown in place of the input. A cleared
  // input counts as 0.
  const { amount, useEntireBalance } = contribution;
  // Includes what the goal already has from this account. With 70 still free and 50 given to this
  // goal before, 120 is available, so the saved 50 can be raised without being taken out first.
  const available = getAvailable(entry, goalId);
  // The same condition by which the parent blocks Continue, so a blocked button has a card that
  // tells why. With 100 available, 120 turns the line into an alert, while exactly 100 is fine.
  const isTooMuch = !useEntireBalance && amount > available;

  return (
    <View className="gap-sm rounded-lg bg-background-primary p-default shadow-sm">
      <View className="flex-row items-center gap-sm">
        <BorderedAccountLogo account={account} size={32} />
        <View className="flex-1">
          <QelText numberOfLines={1}>{account.displayName}</QelText>
          <QelText size="sm" color={isTooMuch ? 'danger' : 'secondary'} role={isTooMuch ? 'alert' : undefined}>
            {isTooMuch ? `Only ${formatCurrency(available)} is available` : `${formatCurrency(available)} available`}
          </QelText>
        </View>
        <Touchable useMinimumArea aria-label={`Remove ${account.displayName}`} onPress={onRemove}>
          <Icon name="x" size={18} color="content.secondary" />
        </Touchable>
      </View>
      <View className="min-h-10 flex-row flex-wrap items-center gap-xs">
        {canUseEntireBalance(entry, goalId) && (
          <>
            <CheckboxWithLabel
              text={TOOLTIP_TITLE}
              value={useEntireBalance}
              onChange={(isEntire) => onChange({ ...contribution, useEntireBalance: isEntire })}
            />
            <Touchable
              useMinimumArea
              aria-label={`About "${TOOLTIP_TITLE}"`}
              onPress={() =>
                showModal(TooltipModalRoute, { title: TOOLTIP_TITLE, text: TOOLTIP_USE_ENTIRE_BALANCE_TEXT })
              }
            >
              <Icon name="info" size={14} color="content.secondary" />
            </Touchable>
          </>
        )}
        <View className="ml-auto">
          {useEntireBalance ? (
            <QelText className="tabular-nums">{formatCurrency(account.displayBalance)}</QelText>
          ) : (
            <CurrencyInput
              allowCents
              selectTextOnFocus
              aria-label={`Amount from ${account.displayName}`}
              value={amount}
              onChange={(changed) => onChange({ ...contribution, amount: changed ?? 0 })}
              InputComponent={TextInputBordered}
              style={{ width: 112, textAlign: 'right' }}
            />
          )}
        </View>
      </View>
    </View>
  );
}
