/*
 * Shows the money that goal accounts still have free as one collapsible card. The allocations are
 * filtered and sorted once, and that one list feeds the total, the header colours, the
 * over-allocation strip and the account rows, so they cannot disagree. Whether the card is open is
 * state of the card itself, flipped by the header as well as by the chevron inside it. Opening it
 * reveals the rows and two buttons that lead to modals for allocating funds and for editing the
 * accounts. The skeleton borrows the card's class names, so its frame matches the loaded one.
 */
import { orderBy } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Skeleton } from '@/components/kit/feedback/Skeleton';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { Icon } from '@/components/kit/media/Icon';
import { Currency } from '@/components/kit/text/Currency';
import { Text } from '@/components/kit/text/Text';
import { QelButton } from '@/components/qel/QelButton';
import { QelDynamicIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { TooltipModalRoute } from '@/components/routes';
import { track } from '@/lib/analytics/analytics';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { resolveColor } from '@/theme/colors';
import { Font } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { SavingsGoalsEventNames } from '@common/constants/analytics';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { sumCurrencyAmounts } from '@common/lib/money';
import { pluralize } from '@common/lib/pluralize';
import { getAccountAllocationState, getAmountBackgroundColor, getAmountColor } from '@common/lib/savingsGoals/amounts';
import { EditGoalAccountsScreenRoute, GoalAllocationScreenRoute } from '../routes';
import { AccountAllocationRow, type AccountAllocation } from './AccountAllocationRow';

/**
 * `overflow-hidden` clips the tinted header and the warning strip to the rounded corners; without
 * it their square edges would show.
 */
const CARD = 'overflow-hidden rounded-lg bg-background-primary shadow-sm';
const HEADER = 'flex-row items-center justify-between gap-sm p-default';

/** How much of the goal accounts' money is still free for goals, and for each account where the rest went. */
export function SavingsGoalsAllocationCard({ allocations }: { allocations: readonly AccountAllocation[] }) {
  const { showModal } = useNavigation();
  const theme = useTheme();
  const [isExpanded, setIsExpanded] = useState(false);
  // The header and the chevron share this function. It reads `isExpanded` from the render that
  // made it, so two calls before the next render set the same value and do not cancel each other
  // out.
  const toggle = () => setIsExpanded(!isExpanded);
  // Accounts that do not contribute to goals drop out here, so neither their money nor their
  // over-allocation counts further down. The largest balance comes first: 50, -20 and 300 are
  // listed as 300, 50, -20. `orderBy` returns a new array, which leaves the caller's readonly list
  // as it was.
  const included = useMemo(
    () =>
      orderBy(
        allocations.filter(({ account }) => account.includeInGoalContributions),
        [({ availableBalance }) => availableBalance],
        ['desc'],
      ),
    [allocations],
  );

  // Balances go in with their sign, so one account's shortfall can disappear behind another's
  // surplus. The strip below the header covers that case.
  const total = sumCurrencyAmounts(included.map(({ availableBalance }) => availableBalance));
  // The figure, its label and both header icons take this one colour. The background is derived
  // from the same total, so the two change together.
  const color = getAmountColor(total);
  // Counted per account, because the total cannot tell. The strip appears only while the total is
  // above zero; at zero or below, the header's own figure and colours have to carry the message.
  const overAllocatedCount = included.filter(
    ({ availableBalance }) => getAccountAllocationState(availableBalance) === 'over-allocated',
  ).length;

  // The click is tracked before the modal opens. The path is a fixed string and does not follow
  // the current route.
  function allocate() {
    track(SavingsGoalsEventNames.CreateGoalsAllocationClicked, { path: 'goals/savings' });
    showModal(GoalAllocationScreenRoute);
  }

  return (
    <View className={CARD}>
      {/* Keyboards and screen readers get the chevron, so that the header may hold the explanation's button. */}
      <QelPressable
        role="none"
        accessible={false}
        tabIndex={-1}
        onPress={toggle}
        className={HEADER}
        style={{ backgroundColor: resolveColor(getAmountBackgroundColor(total), theme) }}
      >
        <View className="shrink">
          <Currency value={total} size="xxlarge" fontStyle="medium" color={color} className="tabular-nums" />
          <Touchable
            aria-label={`About ${SAVINGS_GOALS.AVAILABLE_FOR_GOALS.toLowerCase()}`}
            onPress={() =>
              showModal(TooltipModalRoute, {
                title: SAVINGS_GOALS.AVAILABLE_FOR_GOALS,
                text: SAVINGS_GOALS.AVAILABLE_FOR_GOALS_TOOLTIP,
              })
            }
            className="flex-row items-center gap-2xs self-start"
          >
            <Text size="small" color={color}>
              {SAVINGS_GOALS.AVAILABLE_FOR_GOALS}
            </Text>
            <Icon name="info" size={13} color={color} />
          </Touchable>
        </View>
        <Touchable useMinimumArea aria-label="Goal accounts" aria-expanded={isExpanded} onPress={toggle}>
          <Icon name={isExpanded ? 'chevron-up' : 'chevron-down'} size={24} color={color} />
        </Touchable>
      </QelPressable>
      {overAllocatedCount > 0 && total > 0 && (
        <View className="flex-row items-center gap-xs bg-background-danger px-default py-xs">
          <Icon name="alert-triangle" size={16} color="content.danger" />
          <Text size="small" color="content.danger">
            {pluralize('account', overAllocatedCount, { inclusive: true })} over-allocated
          </Text>
        </View>
      )}
      <ExpandableView expanded={isExpanded}>
        {included.map((allocation) => (
          <AccountAllocationRow key={allocation.account.id} {...allocation} />
        ))}
        <View className="gap-xs border-t border-divider-primary p-default">
          <QelButton variant="primary" size="md" icon={<QelDynamicIcon name="arrow-left-right" />} onPress={allocate}>
            {SAVINGS_GOALS.ALLOCATE_FUNDS}
          </QelButton>
          <QelButton size="md" onPress={() => showModal(EditGoalAccountsScreenRoute)}>
            {SAVINGS_GOALS.GOAL_DETAILS_CONTROLS.EDIT_ACCOUNTS}
          </QelButton>
        </View>
      </ExpandableView>
    </View>
  );
}

/**
 * The line heights of the loaded header's two texts, the large amount above the small label, so
 * the card keeps its height when the data arrives. The bars take their own heights from font
 * sizes, and `justify-evenly` spreads the room that remains.
 */
const HEADER_HEIGHT = Font.xxlarge.lineHeight + Font.small.lineHeight;
/**
 * Spread into both bars, which differ only in height. `as const` keeps the colour names as literal
 * types; otherwise they would widen to `string`.
 */
const LINE = { width: 150, backgroundColor: 'background.secondaryHover', shimmerColor: 'background.tertiary' } as const;

/** Holds the collapsed card's room while the tab loads. */
export const SavingsGoalAllocationCardSkeleton = () => (
  <View role="progressbar" aria-label="Loading" className={CARD}>
    <View className={cn(HEADER, 'bg-background-secondary')}>
      <View className="justify-evenly" style={{ height: HEADER_HEIGHT }}>
        <Skeleton {...LINE} height={Font.jumbo.fontSize} />
        <Skeleton {...LINE} height={Font.small.fontSize} />
      </View>
    </View>
  </View>
);
