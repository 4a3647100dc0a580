/*
 * Draws the head of a budget section: a chevron, the title, the planned amount, a figure on the
 * right and, if asked for, a meter underneath. The figure on the right comes from the amount prop,
 * while the meter and the over-plan note are worked out from budgetedAmounts, so a caller has to
 * keep the two in step. Collapsing is the parent's state; the header only reports the press.
 * Optional handlers change the form of a part as well as its behaviour: the planned amount becomes
 * a button and the title gains a context menu.
 */
import { View } from 'react-native';
import { ChevronButton } from '@/components/kit/buttons/ChevronButton';
import { AnimateNumber } from '@/components/kit/motion/AnimateNumber';
import { ContextMenu, toScreenReaderActions } from '@/components/kit/overlays/ContextMenu';
import { QelMeter } from '@/components/qel/QelProgress';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { SAVINGS_PLAN_SECTION_TYPE } from '@common/constants/budget';
import { CategoryGroupType } from '@common/generated/graphql';
import {
  formatBudgetAmount,
  getColorForRemainingAmount,
  getGroupProgressBarMax,
  type BudgetAmounts,
  type BudgetSectionType,
} from '@common/lib/budget/amounts';
import { BudgetAmountPill } from './AmountPill';
import type { BudgetColumn } from './Budget';
import { BudgetAmountInput } from './BudgetAmountInput';
import { RightContainer } from './BudgetContainer';
import { OverPlan } from './OverPlan';
import { ROLLOVER_ICON_NAME } from './rolloverIcon';
import { useBudgetEntityContextActions } from './useBudgetEntityContextActions';

type Props = {
  id: string;
  name: string;
  sectionType: BudgetSectionType;
  budgetedAmounts: BudgetAmounts;
  /** The figure on the right: what remains, or what was spent. */
  amount: number;
  /**
   * Only 'actual' is ever tested. Left out, it acts like the remaining column: the figure is
   * coloured by its sign and the over-plan note is rendered.
   */
  activeColumn?: BudgetColumn;
  isGroupCollapsed: boolean;
  isRolloverEnabledForGroup?: boolean;
  isSavingsGoalsEnabled?: boolean;
  /**
   * Puts a pill in place of the plain number. The rollover icon and onPressRemainingAmount take
   * effect only with the pill.
   */
  showPill?: boolean;
  /**
   * Leaving this out hides the bar; a caller must pass false to get it.
   */
  hideProgressBar?: boolean;
  onCollapseToggle: () => void;
  onPress?: () => void;
  /** Opens the editor of the planned amount, which is a plain figure without it. */
  onPressBudgetAmount?: () => void;
  onPressRemainingAmount?: () => void;
  onLongPressAmount?: () => void;
};

/**
 * Chooses the plain figure's colour; the pill doesn't use it. The amount is a separate argument
 * because it must be the formatted value on screen, not props.amount. What was spent stays neutral
 * whatever its sign. Otherwise, 180 in an expense group is 'content.success', and the same 180 in
 * the savings section without goals is 'content.info'.
 */
function getAmountColor({ activeColumn, sectionType, isSavingsGoalsEnabled }: Props, amount: number) {
  if (activeColumn === 'actual') return 'content.primary';
  const isSavedWithoutGoals = sectionType === SAVINGS_PLAN_SECTION_TYPE && !isSavingsGoalsEnabled;
  if (amount > 0) return isSavedWithoutGoals ? 'content.info' : 'content.success';
  // A shortfall is red for expenses only: −150 there is 'content.danger', but in an income or
  // savings section it is 'content.secondary', as is a zero anywhere.
  return amount < 0 && sectionType === CategoryGroupType.EXPENSE ? 'content.danger' : 'content.secondary';
}

function Title({ id, name, onPress }: Props) {
  // The hook has to stay above the early return, so that it runs on each render whether or not
  // onPress is given.
  const actions = useBudgetEntityContextActions({ type: 'category_group', id });
  const title = (
    <QelText size="sm" weight="medium" numberOfLines={2}>
      {name}
    </QelText>
  );
  // Without onPress the title is plain text, and the long-press menu and its screen reader actions
  // go with it.
  if (!onPress) return <View className="flex-1">{title}</View>;
  return (
    <ContextMenu shouldOpenOnLongPress title={name} actions={actions} style={{ flex: 1 }}>
      <QelPressable
        {...toScreenReaderActions(actions)}
        onPress={onPress}
        className="min-h-12 justify-center active:opacity-60"
      >
        {title}
      </QelPressable>
    </ContextMenu>
  );
}

/** The head of a section of the budget. */
export function BudgetGroupHeader(props: Props) {
  const { name, sectionType, budgetedAmounts, isGroupCollapsed, hideProgressBar = true } = props;
  // Pill, number and colour all take this one value, so the colour can't contradict the figure
  // beside it.
  const amount = formatBudgetAmount(props.amount);
  const maximum = getGroupProgressBarMax(budgetedAmounts);
  // A fraction that the meter multiplies by 100: 320 spent against a maximum of 500 gives 0.64, so
  // 64. With no positive maximum there is nothing to divide by, so any spending fills the bar (1)
  // and none leaves it empty (0).
  const used = maximum > 0 ? (budgetedAmounts.actual ?? 0) / maximum : Number((budgetedAmounts.actual ?? 0) > 0);

  return (
    <View>
      <View className="min-h-12 flex-row items-center gap-xs pr-sm pl-sm">
        {/* The title begins where those of the rows do. */}
        <View className="-mr-1.5">
          <ChevronButton
            withBorder
            accessibilityLabel={name}
            isGroupCollapsed={isGroupCollapsed}
            onCollapseToggle={props.onCollapseToggle}
          />
        </View>
        <Title {...props} />
        {props.onPressBudgetAmount ? (
          <BudgetAmountInput
            bold
            title={name}
            budgetAmount={budgetedAmounts.budgeted ?? 0}
            onPressAmountInput={props.onPressBudgetAmount}
          />
        ) : (
          <AnimateNumber
            value={budgetedAmounts.budgeted ?? 0}
            formatter={formatCurrencyNoCents}
            size="small"
            fontStyle="medium"
          />
        )}
        <RightContainer>
          {props.showPill ? (
            <BudgetAmountPill
              title={name}
              value={amount}
              icon={props.isRolloverEnabledForGroup ? ROLLOVER_ICON_NAME : undefined}
              onPress={props.onPressRemainingAmount}
              onLongPress={props.onLongPressAmount}
            />
          ) : (
            <AnimateNumber
              value={amount}
              formatter={formatCurrencyNoCents}
              size="small"
              fontStyle="medium"
              color={getAmountColor(props, amount)}
              onLongPress={props.onLongPressAmount}
            />
          )}
          {props.activeColumn !== 'actual' && <OverPlan available={budgetedAmounts.available} type={sectionType} />}
        </RightContainer>
      </View>
      {!hideProgressBar && (
        <QelMeter
          size="xs"
          variant="squared"
          value={used * 100}
          color={getColorForRemainingAmount(budgetedAmounts, sectionType)}
          accessibilityLabel={`${name}, used`}
        />
      )}
    </View>
  );
}
