/*
 * Shows one account behind a goal as a pressable row: logo and name on the left, the amount it
 * gives and this month's change on the right. Both amounts pass through the same conversion for
 * the goal's type, so they follow one sign convention. An allocation without an account shows
 * nothing.
 */
import { compact } from 'es-toolkit';
import { View } from 'react-native';
import { TimeframeTrendIndicator } from '@/components/charts/trend/TimeframeTrendIndicator';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import type { GoalAccountBalanceRowFieldsFragment } from '@common/generated/graphql';
import { invertAmountIfDebtGoal } from '@common/lib/earlierGoals/earlierGoals';
import type { Maybe } from '@common/lib/guards';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';

interface Props {
  allocation: GoalAccountBalanceRowFieldsFragment;
  /**
   * Decides how the amounts are signed and whether the trend is treated as that of an asset. A
   * missing type counts as an asset there.
   */
  goalType: Maybe<string>;
  onPress: () => void;
}

/** What one account gives a goal. */
export function GoalAccountBalanceRow({ allocation, goalType, onPress }: Props) {
  const { account, currentAmount, currentMonthChange } = allocation;
  // The row has nothing to name without an account, and everything below relies on there being
  // one.
  if (!account) return null;
  // Drops whichever part is missing, so that no gap or lone dots are left. With a subtype of
  // Checking and a mask of 1234 the line shows both, two spaces apart, and without the mask just
  // Checking.
  const details = compact([account.subtype?.display, account.mask && `•••• ${account.mask}`]);
  // The trend starts at 0 and ends at the change, so the difference between the two is the month's
  // change itself. Its percentage arrives in whole percent and is handed on as a fraction: 12
  // becomes 0.12, and a missing one 0.
  return (
    <QelPressable
      onPress={onPress}
      className="flex-row items-center gap-sm border-b border-divider-primary p-default active:bg-background-primary-hover"
    >
      <AccountLogo account={account} size={24} />
      <View className="flex-1">
        <View className="flex-row items-center gap-2xs">
          <QelText weight="medium" numberOfLines={1} className="shrink">
            {account.displayName}
          </QelText>
          {(account.hideFromList || !!account.deactivatedAt) && (
            <Icon name="eye-off" size={14} color="content.secondary" />
          )}
        </View>
        <QelText size="sm" color="secondary" numberOfLines={1}>
          {details.join('  ')}
        </QelText>
      </View>
      <View className="items-end">
        <QelText weight="medium" className="tabular-nums">
          {formatCurrency(invertAmountIfDebtGoal(currentAmount, goalType))}
        </QelText>
        <TimeframeTrendIndicator
          startAmount={0}
          endAmount={invertAmountIfDebtGoal(currentMonthChange?.amount, goalType)}
          percentChange={(currentMonthChange?.percent ?? 0) / 100}
          isAsset={goalType !== GoalType.Debt}
        />
      </View>
    </QelPressable>
  );
}
