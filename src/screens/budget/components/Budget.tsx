/*
 * Draws one row of the budget's list: title, planned amount, the amount of the active column and,
 * where it applies, a meter. getRowState first works out from the props what the row may show, and
 * Budget and RightAmount then only read that state. This keeps the cases of goals, groups,
 * rollovers and flexible categories in one place. The title opens the item's context menu on a
 * long press. Saving an edited amount is left to the input, which reports back so that the row can
 * show a spinner.
 */
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { ContextMenu, toScreenReaderActions } from '@/components/kit/overlays/ContextMenu';
import { QelMeter } from '@/components/qel/QelProgress';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { BudgetVariability } from '@common/generated/graphql';
import {
  formatBudgetAmount,
  getAvailableDisplayAmount,
  getBudgetedAmountWithRollover,
  getColorForRemainingAmount,
  getDisplayProgressPercent,
} from '@common/lib/budget/amounts';
import type { DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { BudgetAmountPill } from './AmountPill';
import { BudgetAmountInput } from './BudgetAmountInput';
import { BudgetContainer, RightContainer } from './BudgetContainer';
import { BudgetRemainingAmount } from './BudgetRemainingAmount';
import { BudgetRowIconContainer } from './BudgetRowIconContainer';
import { OverPlan } from './OverPlan';
import { ROLLOVER_ICON_NAME } from './rolloverIcon';
import { useBudgetEntityContextActions } from './useBudgetEntityContextActions';

export type BudgetColumn = 'remaining' | 'actual';

type Props = {
  item: DisplayBudgetItem;
  activeColumn: BudgetColumn;
  isFlexBudgeting: boolean;
  /** Stands before the title where there is no emoji. */
  iconElement?: ReactNode;
  /** What is left may be moved elsewhere. */
  canMoveMoney?: boolean;
  showDivider?: boolean;
  onPress?: () => void;
  onPressAmountInput?: () => void;
  onPressAmount?: () => void;
  onLongPressAmount?: () => void;
  onChangeBudgetAmount?: (amount: number) => Promise<unknown>;
};

/**
 * Works everything out from the props on each render, so the state can't fall behind the item. An
 * item without amounts is treated as one with no figures at all.
 */
function getRowState({ item, isFlexBudgeting, activeColumn }: Props) {
  const { itemType, groupType, amounts = {} } = item;
  const { budgeted, actual, available, rollover } = amounts;
  // Includes what was rolled over, so a month with no plan of its own can still have a total, and
  // a meter to measure against it.
  const total = getBudgetedAmountWithRollover(budgeted, rollover);
  const hasRollover = !!amounts.rolloverType;
  // The flexible categories share one budget, so their own plan may stay empty.
  const isShare = isFlexBudgeting && item.budgetVariability === BudgetVariability.FLEXIBLE;
  // The group holds the budget here, so its categories show neither an amount to edit nor one that
  // remains. The group's own row is exempt, since it carries that budget.
  const isWithinGroupBudget = itemType !== 'category_group' && !!item.groupLevelBudgetingEnabled;
  // An ordinary category with no plan is unbudgeted even if 50 was spent, while a flexible one is
  // so only as long as nothing was spent. Goals, and items with group-level budgeting, are never
  // marked this way, and neither is anything with a rollover.
  const isUnbudgeted =
    !total && !hasRollover && (isShare ? !actual : !item.groupLevelBudgetingEnabled && itemType !== 'goal');
  const hasOwnAmount = !isWithinGroupBudget && !item.excludeFromBudget;
  const remaining = getAvailableDisplayAmount(available, groupType);

  // A flexible category's plan of 0 becomes undefined, which the input can tell from a 0 that was
  // planned. Without a plan, such a category also gets no meter, and an overspent one shows no
  // remaining amount unless it has a rollover, as its spending counts against the shared budget.
  return {
    hasRollover,
    isWithinGroupBudget,
    isUnbudgeted,
    hasOwnAmount,
    plannedAmount: isShare ? budgeted || undefined : budgeted,
    displayAmount: activeColumn === 'actual' ? formatBudgetAmount(actual) : remaining,
    showsRemaining: !isWithinGroupBudget && (hasRollover || !!budgeted || (!isShare && remaining < 0)),
    hasMeter: hasOwnAmount && !isUnbudgeted && (!isShare || !!budgeted),
    progress: getDisplayProgressPercent(actual ?? 0, total) * 100,
    meterColor: getColorForRemainingAmount(amounts, groupType),
  };
}

type AmountProps = Props & { state: ReturnType<typeof getRowState> };

/**
 * The cases are tried in order: the actual column, then the pill, then the plain remaining amount.
 * An earlier match wins, so a goal gets its pill even where showsRemaining is false.
 */
function RightAmount({ item, activeColumn, canMoveMoney, onPressAmount, onLongPressAmount, state }: AmountProps) {
  const { displayAmount, hasRollover, hasOwnAmount } = state;
  const isGoal = item.itemType === 'goal';

  // What was spent can't be moved, so this column has plain text that reacts to a long press only.
  if (activeColumn === 'actual') {
    return (
      <QelText size="sm" className="tabular-nums" onLongPress={onLongPressAmount}>
        {formatCurrencyNoCents(displayAmount)}
      </QelText>
    );
  }
  // Goals have the pill whether or not canMoveMoney is set, except for earlier ones. Other items
  // need that flag and an amount of their own.
  if ((isGoal && !item.isEarlierGoal) || (hasOwnAmount && canMoveMoney)) {
    return (
      <BudgetAmountPill
        title={item.name}
        value={displayAmount}
        isNeverNegative={isGoal}
        icon={hasRollover ? ROLLOVER_ICON_NAME : undefined}
        onPress={onPressAmount}
        onLongPress={onLongPressAmount}
      />
    );
  }
  if (!state.showsRemaining) return null;
  return (
    <BudgetRemainingAmount
      displayAmount={displayAmount}
      onLongPressAmount={onLongPressAmount}
      showRolloverIcon={hasRollover}
    />
  );
}

/** A category, a group, a goal or a debt in the budget's list. */
export function Budget(props: Props) {
  const { item, iconElement, showDivider, onPress, onPressAmountInput, onChangeBudgetAmount } = props;
  // Kept here and not in the input, because the spinner stands beside it. The input sets it
  // through setSavingEditedAmount.
  const [isSaving, setIsSaving] = useState(false);
  // One list serves both the menu and the screen reader, so what a long press offers can be
  // reached without it.
  const actions = useBudgetEntityContextActions({ ...item, type: item.itemType });
  // Handed to RightAmount as well, so both halves of the row decide by the same values.
  const state = getRowState(props);

  return (
    <View>
      <BudgetContainer
        showDivider={showDivider}
        isUnbudgeted={state.isUnbudgeted}
        isCategoryWithinGroupLevelBudgeting={state.isWithinGroupBudget}
      >
        {/* Beside the row's button, since it may be one itself. */}
        {!item.icon && iconElement}
        <ContextMenu
          shouldOpenOnLongPress
          title={`${item.icon ?? ''} ${item.name}`.trim()}
          actions={actions}
          style={{ flex: 1 }}
        >
          <QelPressable
            {...toScreenReaderActions(actions)}
            onPress={onPress}
            className="min-h-14 flex-row items-center gap-xs active:opacity-60"
          >
            {item.icon && (
              <BudgetRowIconContainer>
                <QelText>{item.icon}</QelText>
              </BudgetRowIconContainer>
            )}
            <QelText size="sm" numberOfLines={2} className="flex-1">
              {item.name}
            </QelText>
          </QelPressable>
        </ContextMenu>
        {isSaving && <QelSpinner size="sm" />}
        {state.hasOwnAmount && (
          <BudgetAmountInput
            title={item.name}
            budgetAmount={state.plannedAmount}
            onPressAmountInput={onPressAmountInput}
            onChangeBudgetAmount={onChangeBudgetAmount}
            setSavingEditedAmount={setIsSaving}
          />
        )}
        <RightContainer>
          <RightAmount {...props} state={state} />
          {props.activeColumn === 'remaining' && state.hasOwnAmount && !state.isUnbudgeted && (
            <OverPlan available={item.amounts?.available} type={item.groupType} />
          )}
        </RightContainer>
      </BudgetContainer>
      {state.hasMeter && (
        <QelMeter
          size="xs"
          variant="squared"
          animated={false}
          value={state.progress}
          color={state.meterColor}
          accessibilityLabel={`${item.name}, used`}
        />
      )}
    </View>
  );
}
