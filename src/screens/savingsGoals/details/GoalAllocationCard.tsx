/*
 * Lists the accounts that hold a goal's money, each in a row that opens to show how its sum came
 * about, with a button to allocate funds. Deleted accounts are dropped first, and the others are
 * split into active and inactive. Inactive ones wait behind a toggle, unless there are no active
 * ones to show. The card remembers only whether that toggle is open; each row keeps its own state.
 * Without any account to list, an empty state takes the place of the rows.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { Card } from '@/components/kit/layout/Card';
import { Icon } from '@/components/kit/media/Icon';
import { Currency } from '@/components/kit/text/Currency';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { QelDynamicIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import type { ColorName } from '@/theme/colors';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { pluralize } from '@common/lib/pluralize';
import {
  getAllocationBreakdown,
  getAmountColor,
  getAmountWeight,
  partitionAllocationAmounts,
} from '@common/lib/savingsGoals/amounts';
import { AccountLinkTouchable } from '../components/AccountLinkTouchable';
import { useAllocateToGoal } from './useAllocateToGoal';

type Allocation = GoalSummaryFieldsFragment['allocationAmountsByAccount'][number];

function Line({
  label,
  amount,
  color,
  isStrong,
}: {
  label: string;
  amount: number;
  /**
   * Also decides the weight. With a color, the weight follows the amount; without one,
   * getAmountWeight is given 0, so a plain line such as Withdrawals looks the same whether it
   * holds 0 or 120.
   */
  color?: ColorName;
  /**
   * Overrides the weight that the amount would give, so the total stands out at any value.
   */
  isStrong?: boolean;
}) {
  return (
    <View className="flex-row justify-between gap-sm">
      <QelText size="sm" weight={isStrong ? 'medium' : 'book'}>
        {label}
      </QelText>
      <Currency
        value={amount}
        size="small"
        fontStyle={isStrong ? 'medium' : getAmountWeight(color ? amount : 0)}
        color={color}
        className="tabular-nums"
      />
    </View>
  );
}

/** What an account holds for the goal. A press shows how that came about. */
function AllocationRow({ allocation }: { allocation: Allocation }) {
  // Kept by the row, so several can be open at once. Rows are keyed by account id, so a change of
  // order within a list does not close them or open the wrong one.
  const [isExpanded, setIsExpanded] = useState(false);
  const { account } = allocation;
  // The sum in the closed row and the Total line both come from this one breakdown, so they match.
  const amounts = getAllocationBreakdown(allocation);
  const { totalAmount, contributionsAmount, withdrawalsAmount, spendingAmount, adjustmentAmount } = amounts;

  // The toggle is a sibling laid under the row's content, not a wrapper around it, so that the
  // account link is not a button within a button. A press on the name follows the link, while one
  // on the chevron, the logo, the sum or the free space falls through to the toggle. The toggle
  // has no content of its own and needs its label to be announced. The sum leaves the header when
  // the row opens, as the Total line then shows it.
  return (
    <View className="border-b border-divider-primary">
      <View>
        {/* Under the account's name, which is a button of its own. */}
        <QelPressable
          aria-label={`How ${account.displayName} adds up`}
          aria-expanded={isExpanded}
          onPress={() => setIsExpanded(!isExpanded)}
          className="absolute inset-0 active:bg-background-primary-hover web:hover:bg-background-primary-hover"
        />
        <View className="min-h-13 flex-row items-center gap-xs px-default" style={styles.pressedThrough}>
          <View className="flex-row items-center gap-xs" style={styles.untouchable}>
            <Icon name={isExpanded ? 'chevron-down' : 'chevron-right'} size={16} />
            <AccountLogo account={account} size={24} />
          </View>
          <View className="flex-1 flex-row" style={styles.pressedThrough}>
            <AccountLinkTouchable accountId={account.id} className="shrink">
              <QelText numberOfLines={1}>{account.displayName}</QelText>
            </AccountLinkTouchable>
          </View>
          {!isExpanded && (
            <Currency
              value={totalAmount}
              fontStyle={getAmountWeight(totalAmount)}
              color={getAmountColor(totalAmount)}
              className="tabular-nums"
              style={styles.untouchable}
            />
          )}
        </View>
      </View>
      <ExpandableView expanded={isExpanded}>
        <View className="gap-xs pr-default pb-default pl-[72px]">
          <Line label="Contributions" amount={contributionsAmount} color={getAmountColor(contributionsAmount)} />
          <Line label="Withdrawals" amount={withdrawalsAmount} />
          <Line label="Spending" amount={spendingAmount} />
          <Line
            label="Adjustments"
            amount={adjustmentAmount}
            color={getAmountColor(adjustmentAmount, 'content.primary')}
          />
          <View className="h-px bg-divider-primary" />
          <Line label="Total" amount={totalAmount} color={getAmountColor(totalAmount)} isStrong />
        </View>
      </ExpandableView>
    </View>
  );
}

/** The accounts that hold the goal's money. */
export function GoalAllocationCard({ goal }: { goal: GoalSummaryFieldsFragment }) {
  const [showsInactive, setShowsInactive] = useState(false);
  // Has to stay above the early return for the empty state, since hooks must run in the same order
  // on each render.
  const allocate = useAllocateToGoal(goal);
  // Deleted accounts go before the split, so they are neither listed nor included in the number on
  // the toggle.
  const { active, inactive } = partitionAllocationAmounts(
    goal.allocationAmountsByAccount.filter(({ account }) => !account.deletedAt),
  );
  // With 2 active and 3 inactive accounts, 2 are listed and the toggle offers the other 3. With
  // none active and 3 inactive, those 3 are listed and there is no toggle. The list is empty only
  // when both groups are.
  const listed = active.length > 0 ? active : inactive;
  const hidden = active.length > 0 ? inactive : [];

  // False for an archived goal. Both layouts below test it before drawing the space around it, so
  // no empty padding is left behind.
  const button = !goal.archivedAt && (
    <QelButton icon={<QelDynamicIcon name="arrow-left-right" />} onPress={allocate}>
      {SAVINGS_GOALS.ALLOCATE_FUNDS}
    </QelButton>
  );
  if (listed.length === 0) {
    return (
      <Card title="Allocation" largeTitleStyle>
        <QelEmpty
          icon={<QelDynamicIcon name="arrow-left-right" />}
          title={SAVINGS_GOALS.GOAL_ACCOUNTS_EMPTY.TITLE}
          description={SAVINGS_GOALS.GOAL_ACCOUNTS_EMPTY.SUBTITLE}
        >
          {button && <QelEmpty.Actions>{button}</QelEmpty.Actions>}
        </QelEmpty>
      </Card>
    );
  }

  // The inactive rows stand before their toggle, so they open above it and push it down. Its label
  // gives their number in both states.
  return (
    <Card title="Allocation" largeTitleStyle>
      {listed.map((allocation) => (
        <AllocationRow key={allocation.account.id} allocation={allocation} />
      ))}
      {hidden.length > 0 && (
        <>
          <ExpandableView expanded={showsInactive}>
            {hidden.map((allocation) => (
              <AllocationRow key={allocation.account.id} allocation={allocation} />
            ))}
          </ExpandableView>
          <QelPressable
            aria-expanded={showsInactive}
            onPress={() => setShowsInactive(!showsInactive)}
            className="min-h-11 flex-row items-center justify-center gap-xs active:bg-background-primary-hover"
          >
            <Icon name={showsInactive ? 'eye-off' : 'eye'} size={16} color="content.secondary" />
            <QelText size="sm" color="secondary">
              {showsInactive ? 'Hide' : 'Show'} {pluralize('inactive account', hidden.length, { inclusive: true })}
            </QelText>
          </QelPressable>
        </>
      )}
      {button && <View className="p-default">{button}</View>}
    </Card>
  );
}

// Presses beside the buttons in it reach the one below. In a browser no class name can say so.
const styles = StyleSheet.create({
  pressedThrough: { pointerEvents: 'box-none' },
  untouchable: { pointerEvents: 'none' },
});
