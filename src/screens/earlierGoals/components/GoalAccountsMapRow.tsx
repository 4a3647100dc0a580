/*
 * Shows a goal with its progress bar, a sentence on how much is saved or paid off, and the logos
 * of its accounts. Debts are worded and worked out differently from other goals, because their
 * amounts are negative and move towards zero. The chevron and the logos can be switched by whoever
 * uses the row.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelProgress } from '@/components/qel/QelProgress';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { AccountLogosGroup } from '@/screens/accounts/shared/AccountLogosGroup';
import type { GoalAccountsMapRowFieldsFragment } from '@common/generated/graphql';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';
import { GoalInfoRow } from './GoalInfoRow';

type Goal = GoalAccountsMapRowFieldsFragment;

/** So that a goal at the start shows that its bar will grow. */
const SHORTEST_BAR = 2.5;

function describeProgress({ type, currentAmount, startingAmount, targetAmount }: Goal) {
  // A goal without a type is worded as savings too.
  if (type !== GoalType.Debt) {
    return `${formatCurrencyNoCents(currentAmount ?? 0)} saved of ${formatCurrencyNoCents(targetAmount ?? 0)}`;
  }
  // What was paid is the distance from the start: -10,000 less -25,000 is 15,000. If the debt has
  // grown to -26,000 the result would be -1,000, which is shown as 0.
  const paid = Math.max(0, (currentAmount ?? 0) - (startingAmount ?? 0));
  // The starting amount is turned positive, so that -25,000 reads as a total of 25,000 to pay.
  return `${formatCurrencyNoCents(paid)} paid of ${formatCurrencyNoCents(-(startingAmount ?? 0))}`;
}

interface Props {
  goal: Goal;
  showChevron?: boolean;
  showAccountLogos?: boolean;
}

/** How far a goal has come, and with which accounts. */
export function GoalAccountsMapRow({ goal, showChevron = false, showAccountLogos = true }: Props) {
  // Allocations without an account fall out here, since flatMap adds nothing for an empty list.
  const accounts = (goal.accountAllocations ?? []).flatMap(({ account }) => account ?? []);
  return (
    <View className="gap-xs">
      <View className="flex-row items-center gap-xs">
        <GoalInfoRow goal={goal} />
        {showChevron && <Icon name="chevron-right" size={16} color="content.secondary" />}
      </View>
      <QelProgress color="progress.success" value={Math.max(SHORTEST_BAR, goal.completionPercent ?? 0)} />
      <View className="min-h-7 flex-row items-center justify-between gap-xs">
        <QelText size="sm" color="secondary" className="shrink tabular-nums">
          {describeProgress(goal)}
        </QelText>
        {showAccountLogos && <AccountLogosGroup accounts={accounts} />}
      </View>
    </View>
  );
}
