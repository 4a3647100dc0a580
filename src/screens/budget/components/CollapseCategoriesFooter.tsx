/*
 * Draws the row at the foot of a section that shows or hides its unbudgeted categories, with their
 * combined amount where that is useful. The parent holds the expanded state and gets the press.
 * The title and the formatted amount are each built once and used both on screen and in the spoken
 * label, so the two say the same.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { cn } from '@/theme/classNames';
import { CategoryGroupType } from '@common/generated/graphql';
import { formatBudgetAmount, type BudgetAmounts, type BudgetSectionType } from '@common/lib/budget/amounts';
import type { BudgetColumn } from './Budget';
import { BudgetRowIconContainer } from './BudgetRowIconContainer';

type Props = {
  /** The group's, for those who don't see where the button stands. */
  name: string;
  unbudgetedCount: number;
  /**
   * Left out, the available amount counts as 0.
   */
  unbudgetedAmounts?: BudgetAmounts;
  categoryType: BudgetSectionType;
  isExpanded: boolean;
  isFlexBudgeting: boolean;
  activeColumn: BudgetColumn;
  /**
   * An expanded footer draws its top border even when this is false, because the small rotated
   * square above it continues that line.
   */
  showDivider?: boolean;
  onToggleExpanded: () => void;
};

/** Shows or hides the rows without a budget at the foot of a section. */
export function CollapseCategoriesFooter(props: Props) {
  const { unbudgetedCount, unbudgetedAmounts, categoryType, isExpanded, activeColumn, showDivider = true } = props;
  const available = unbudgetedAmounts?.available ?? 0;
  // Income is turned round before it is formatted: 120 available goes in as −120, whereas in an
  // expense section it stays 120. The colour further down depends on the sign that results.
  const amount = formatBudgetAmount(categoryType === CategoryGroupType.INCOME ? -available : available);
  const isActual = activeColumn === 'actual';
  // A zero is never shown. With flex budgeting an amount appears only in the actual column;
  // otherwise it appears in either.
  const showsAmount = amount !== 0 && (!props.isFlexBudgeting || isActual);
  const title = `${isExpanded ? 'Collapse' : 'Show'} ${unbudgetedCount} unbudgeted`;
  // Prepared even when it stays hidden; showsAmount guards both places that use it.
  const shownAmount = formatCurrencyNoCents(amount);

  return (
    <QelPressable
      aria-expanded={isExpanded}
      aria-label={`${title} in ${props.name}${showsAmount ? `, ${shownAmount}` : ''}`}
      onPress={props.onToggleExpanded}
      className={cn(
        'min-h-12 flex-row items-center gap-xs px-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        (showDivider || isExpanded) && 'border-t border-divider-primary',
      )}
    >
      {isExpanded && (
        <View className="absolute -top-1.5 left-5 size-3 rotate-45 border-t border-l border-divider-primary bg-background-primary" />
      )}
      <BudgetRowIconContainer>
        <Icon name={isExpanded ? 'eye-off' : 'eye'} size={16} color="content.secondary" />
      </BudgetRowIconContainer>
      <QelText size="sm" color="secondary" className="flex-1">
        {title}
      </QelText>
      {showsAmount && (
        <QelText size="sm" color={isActual ? 'primary' : amount < 0 ? 'danger' : 'success'} className="tabular-nums">
          {shownAmount}
        </QelText>
      )}
    </QelPressable>
  );
}
