/*
 * Renders one account of the allocation summary as a row that opens to its balance sheet. Line,
 * Amount and Available are the building blocks, Balances stacks them into the sheet, and
 * AccountAllocationRow adds the header, the open state and up to two panels below. The panels for
 * over-allocation and external spending sit outside the expandable part, so they show while the
 * row is closed too. Figures come straight from the allocation passed in; the only state kept here
 * is whether the row is open. The buttons hand over to other screens through showModal.
 */
import { partition } from 'es-toolkit';
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { Icon } from '@/components/kit/media/Icon';
import { TooltipModalRoute } from '@/components/routes';
import { QelButton } from '@/components/qel/QelButton';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { Currency } from '@/components/kit/text/Currency';
import { openURL } from '@/lib/links/openURL';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import { RoundedGoalImage } from '../shared/RoundedGoalImage';
import { HELP_CENTER_GOALS_V3_OVER_ALLOCATED_URL } from '@common/constants/urls';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { Common_SavingsGoalAccountsAllocationSummaryQuery as SummaryAnswer } from '@common/generated/graphql';
import { getAccountAllocationState, getAmountColor, getNonZeroGoalBalances } from '@common/lib/savingsGoals/amounts';
import { makeSelectValue } from '@common/lib/savingsGoals/allocationOptions';
import { AccountLinkTouchable } from '../components/AccountLinkTouchable';
import { GoalAllocationScreenRoute, GoalReconciliationScreenRoute } from '../routes';

/**
 * One element of the array that the summary query answers with, so a change to the query's
 * generated type reaches these components at compile time.
 */
export type AccountAllocation = SummaryAnswer['goalAccountsAllocationSummary'][number];

/**
 * A single element can be drawn in several places because React elements are immutable; Balances
 * puts it both above and below the goals.
 */
const RULE = <View className="my-2xs h-px bg-divider-primary" />;
/**
 * Shared by the red notice and the title of the tooltip that it opens, which keeps the two in
 * step.
 */
const OVER_ALLOCATED = 'Account over-allocated';

/**
 * A string label is wrapped in text here, and isStrong changes its weight and colour. Any other
 * node is drawn as it stands, so isStrong has no effect on it and the caller must style it, as
 * Balances does for a goal with its image.
 */
function Line({ label, isStrong, children }: { label: ReactNode; isStrong?: boolean; children: ReactNode }) {
  return (
    <View className="min-h-8 flex-row items-center justify-between gap-sm">
      {typeof label === 'string' ? (
        <QelText size="sm" weight={isStrong ? 'medium' : 'book'} color={isStrong ? 'primary' : 'secondary'}>
          {label}
        </QelText>
      ) : (
        label
      )}
      {children}
    </View>
  );
}

/**
 * Takes no colour or plus sign from the value, unlike Available. Tabular digits share one width,
 * so the figures line up from row to row.
 */
function Amount({ value }: { value: number }) {
  return (
    <QelText size="sm" className="tabular-nums">
      {formatCurrency(value)}
    </QelText>
  );
}

/**
 * Signed and coloured by its value, since what is left may fall below zero. The closed header and
 * the last line of the sheet's sum both use it, so they look alike.
 */
function Available({ value }: { value: number }) {
  return (
    <Currency
      value={value}
      showPlusSignForPositiveValues
      size="small"
      fontStyle="medium"
      color={getAmountColor(value)}
      className="tabular-nums"
    />
  );
}

/**
 * Reads from top to bottom as a sum: the balance, minus what goals hold, gives what is available.
 * Goals that overspent follow after the result, apart from that sum.
 */
function Balances({ totalBalance, availableBalance, balancesByGoal }: AccountAllocation) {
  // partition returns the matches first, so negative amounts land in overspent and the rest in
  // balances. With amounts 100 and -400, the 100 is listed between the rules and the -400 becomes
  // an "Overspent by" line, negated to read 400. If no amount is left in balances, both rules
  // disappear with the list.
  const [overspent, balances] = partition(getNonZeroGoalBalances(balancesByGoal), ({ amount }) => amount < 0);
  return (
    <View className="pr-default pb-sm pl-10">
      <Line label="Account balance">
        <Amount value={totalBalance} />
      </Line>
      {balances.length > 0 && (
        <>
          {RULE}
          {balances.map(({ goal, amount }) => (
            <Line
              key={goal.id}
              label={
                <View className="shrink flex-row items-center gap-xs">
                  <RoundedGoalImage {...goal} shape="square" />
                  <QelText size="sm" color="secondary" numberOfLines={1} className="shrink">
                    {goal.name}
                  </QelText>
                </View>
              }
            >
              <Amount value={amount} />
            </Line>
          ))}
          {RULE}
        </>
      )}
      <Line isStrong label="Available">
        <Available value={availableBalance} />
      </Line>
      {overspent.map(({ goal, amount }) => (
        <Line key={goal.id} label={`Overspent by ${goal.name}`}>
          <Amount value={-amount} />
        </Line>
      ))}
    </View>
  );
}

/** One account that funds goals: what it holds, for which goals, and what of it is free. */
export function AccountAllocationRow(allocation: AccountAllocation) {
  const { account, availableBalance } = allocation;
  const { showModal } = useNavigation();
  // Rows start closed, and each keeps its own state, so several can be open at once. The header
  // shows the available amount only while closed, because the open sheet ends with the same
  // figure.
  const [isExpanded, setIsExpanded] = useState(false);
  // Passed to both the row and its chevron. It negates the value captured at render, so two calls
  // from the same render set the same state rather than cancel each other out.
  const toggle = () => setIsExpanded(!isExpanded);
  // Decided from the available balance alone; the amounts per goal play no part in it.
  const isOverAllocated = getAccountAllocationState(availableBalance) === 'over-allocated';
  // A missing amount counts as 0, and the panel needs more than 0, so null, zero and negative
  // values all hide it.
  const externalSpending = account.balanceNeedingReconciliation ?? 0;

  // Only explains the state. The way out of it is the button below the notice, which opens the
  // allocation screen with this account preset as the destination.
  const explainOverAllocation = () =>
    showModal(TooltipModalRoute, {
      title: OVER_ALLOCATED,
      text: SAVINGS_GOALS.ACCOUNT_OVER_ALLOCATED,
      button: { displayText: 'Learn more', onPress: () => openURL(HELP_CENTER_GOALS_V3_OVER_ALLOCATED_URL) },
    });

  return (
    <View className="border-t border-divider-primary">
      {/* Keyboards and screen readers get the chevron, so that the row may hold the account's link. */}
      <QelPressable
        role="none"
        accessible={false}
        tabIndex={-1}
        onPress={toggle}
        className="min-h-12 flex-row items-center gap-xs px-default py-xs active:bg-background-primary-hover"
      >
        <Touchable
          useMinimumArea
          aria-label={`Details of ${account.displayName}`}
          aria-expanded={isExpanded}
          onPress={toggle}
        >
          <Icon name={isExpanded ? 'chevron-down' : 'chevron-right'} size={16} />
        </Touchable>
        <AccountLogo account={account} size={24} />
        <View className="flex-1 flex-row">
          <AccountLinkTouchable accountId={account.id} className="shrink">
            <QelText numberOfLines={1}>{account.displayName}</QelText>
          </AccountLinkTouchable>
        </View>
        {!isExpanded && <Available value={availableBalance} />}
      </QelPressable>
      <ExpandableView expanded={isExpanded}>
        <Balances {...allocation} />
      </ExpandableView>
      {isOverAllocated && (
        <View className="mx-default mb-sm gap-sm rounded-md bg-background-danger p-sm">
          <Touchable onPress={explainOverAllocation} className="flex-row items-center gap-2xs self-start">
            <QelText size="sm" weight="medium" color="danger">
              {OVER_ALLOCATED}
            </QelText>
            <Icon name="info" size={16} color="content.danger" />
          </Touchable>
          <QelButton
            onPress={() =>
              showModal(GoalAllocationScreenRoute, {
                allowFilteringFromValues: true,
                toId: makeSelectValue(account.id, 'account'),
              })
            }
          >
            {SAVINGS_GOALS.WITHDRAW_FUNDS_FROM_GOAL}
          </QelButton>
        </View>
      )}
      {externalSpending > 0 && (
        <View className="mx-default mb-sm gap-sm rounded-md bg-background-secondary p-sm">
          <Line isStrong label="External spending">
            <Amount value={externalSpending} />
          </Line>
          <QelButton
            onPress={() =>
              showModal(GoalReconciliationScreenRoute, { accountId: account.id, accountName: account.displayName })
            }
          >
            Reconcile account
          </QelButton>
        </View>
      )}
    </View>
  );
}
