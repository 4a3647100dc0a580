/*
 * Shows a pressable notice with the logos of accounts whose balances can still be given to goals.
 * What a press does is left to the parent.
 */
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { AccountLogosGroup } from '@/screens/accounts/shared/AccountLogosGroup';
import type { Mobile_GoalsScreenV2Query as GoalsAnswer } from '@common/generated/graphql';

interface Props {
  /**
   * Null has to be ruled out by the parent, which also decides whether the notice appears, since
   * an empty list is drawn too.
   */
  accounts: NonNullable<GoalsAnswer['accountsWithUnallocatedBalancesForGoals']>;
  onPress: () => void;
}

/** Money has come into accounts that save for goals, and none of them has it yet. */
export const GoalsAllocateBanner = ({ accounts, onPress }: Props) => (
  <QelPressable
    onPress={onPress}
    className="flex-row items-center gap-sm rounded-lg bg-background-info p-default active:opacity-80"
  >
    <AccountLogosGroup accounts={accounts} maxDisplayCount={2} overlap={12} overlapOrder="to-right" />
    <QelText size="sm" color="info" className="flex-1">
      Your balances have been updated, and can be used to reach your goals.
    </QelText>
  </QelPressable>
);
