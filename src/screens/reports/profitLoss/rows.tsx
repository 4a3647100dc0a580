/*
 * Draws the rows of the profit and loss table: sections that open, category rows that can be
 * pressed, and the closing net line. They share one indent rule and one way to write amounts, so
 * labels and figures line up at each depth. No row keeps state. Whether it is open or selected
 * comes in through props, and presses go back out through callbacks. The chart context adds two
 * modes, one that hides amounts and one for drawing a picture.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useChartContext } from '@/components/charts/ChartContext';
import { QelCollapsible } from '@/components/qel/QelCollapsible';
import { QelChevronDownIcon, QelChevronRightIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText, type QelTextProps } from '@/components/qel/QelText';
import { formatMoney } from '@/lib/privacy/formatCurrency';
import { cn } from '@/theme/classNames';
import { CategoryGroupType } from '@common/generated/graphql';
import type { ProfitLossBreakdownItem } from './profitLossData';

/**
 * Replaces the whole text of an amount, sign and currency included, when the chart context hides
 * amounts.
 */
const HIDDEN_AMOUNT = '****';
const FIRST_INDENT = 12;
const INDENT = 24;

/**
 * Level 0 is indented by 12, level 1 by 36 and level 2 by 60.
 */
const getIndent = (level: number) => ({ paddingLeft: FIRST_INDENT + INDENT * level });

type TextStyle = Pick<QelTextProps, 'size' | 'weight'>;

/** By nesting level. */
const HEADER_STYLES: TextStyle[] = [{ size: 'lg', weight: 'medium' }, { size: 'base' }, { size: 'base' }];
/**
 * Used for compact sections and category rows, and for headers nested deeper than the three levels
 * listed above.
 */
const SMALL: TextStyle = { size: 'sm' };

const ROW_CLASSES = 'w-full flex-row items-center justify-between gap-xs border-b bg-background-primary pr-gutter';
const PRESSABLE_CLASSES = 'active:bg-background-primary-hover web:hover:bg-background-primary-hover';

type AmountProps = TextStyle & {
  amount: number;
  /** Everybody knows that it is negative. */
  isExpense?: boolean;
};

/**
 * The colour goes neutral when amounts are hidden, as green would still give away that the figure
 * is positive. isExpense drops only the minus: -700 reads $700.00, while an expense row with a
 * positive sum, such as a refund, still gets its plus and the green.
 */
function AmountText({ amount, isExpense, ...style }: AmountProps) {
  const { hideAmounts } = useChartContext();
  return (
    <QelText color={amount > 0 && !hideAmounts ? 'success' : 'primary'} className="shrink-0 tabular-nums" {...style}>
      {hideAmounts ? HIDDEN_AMOUNT : formatMoney(amount, { showPlus: true, showMinus: !isExpense })}
    </QelText>
  );
}

type SectionProps = Omit<AmountProps, 'size' | 'weight'> & {
  label: string;
  level: number;
  isExpanded: boolean;
  /**
   * Receives no new value. The caller has to flip isExpanded itself, or the section stays as it
   * is.
   */
  onToggle: () => void;
  icon?: ReactNode;
  /** For a group of categories. */
  isCompact?: boolean;
  children: ReactNode;
};

/** A row that opens to what its amount is made of. */
export function Section({ label, level, isExpanded, onToggle, icon, isCompact, children, ...amount }: SectionProps) {
  // In a preview the children are rendered directly when open and not at all when closed, without
  // going through the collapsible content.
  const { isPreview } = useChartContext();
  // The same style goes to the label and the amount, so both sides of the row keep one text size.
  const style = isCompact ? SMALL : (HEADER_STYLES[level] ?? SMALL);
  const Chevron = isExpanded ? QelChevronDownIcon : QelChevronRightIcon;

  return (
    <QelCollapsible open={isExpanded} onOpenChange={onToggle}>
      <QelCollapsible.Trigger
        className={cn(
          ROW_CLASSES,
          PRESSABLE_CLASSES,
          isExpanded ? 'border-divider-primary' : 'border-divider-secondary',
          isCompact ? 'py-xs' : 'py-md',
        )}
      >
        <View className="shrink flex-row items-center gap-xs" style={getIndent(level)}>
          <Chevron size={isCompact ? 'md' : 'lg'} color="content.secondary" />
          {icon}
          <QelText numberOfLines={2} className="shrink" {...style}>
            {label}
          </QelText>
        </View>
        <AmountText {...amount} {...style} />
      </QelCollapsible.Trigger>
      {/* A picture is taken at once, and can't wait for a region to open. */}
      {isPreview ? isExpanded && children : <QelCollapsible.Content>{children}</QelCollapsible.Content>}
    </QelCollapsible>
  );
}

type CategoryRowProps = {
  category: ProfitLossBreakdownItem;
  level: number;
  /**
   * Without it the row is plain: it has no press handler, no hover or active colours, and reports
   * no pressed state.
   */
  onPress?: (id: string) => void;
  isSelected: boolean;
  /**
   * Gives the row that ends a list the divider that a closed section has, where the other rows use
   * the primary one.
   */
  isLast: boolean;
};

export function CategoryRow({ category, level, onPress, isSelected, isLast }: CategoryRowProps) {
  // The type is that of the category's group, and it decides whether a minus is shown.
  const { id, icon, name, amount, type } = category;
  return (
    <QelPressable
      onPress={onPress && (() => onPress(id))}
      aria-pressed={onPress && isSelected}
      className={cn(
        ROW_CLASSES,
        'py-xs',
        onPress && PRESSABLE_CLASSES,
        isLast ? 'border-divider-secondary' : 'border-divider-primary',
        isSelected && 'bg-background-secondary',
      )}
    >
      <View className="shrink flex-row items-center gap-xs" style={getIndent(level)}>
        {!!icon && <QelText>{icon}</QelText>}
        <QelText size="sm" numberOfLines={1} className="shrink">
          {name}
        </QelText>
      </View>
      <AmountText amount={amount} isExpense={type !== CategoryGroupType.INCOME} size="sm" />
    </QelPressable>
  );
}

/**
 * It opens to nothing, so it has no chevron and makes up for the missing one with padding.
 */
export function NetCashFlowRow({ amount }: { amount: number }) {
  return (
    <View className={cn(ROW_CLASSES, 'border-divider-primary py-md')}>
      {/* In line with the labels that stand after a chevron. */}
      <QelText size="lg" weight="medium" className="shrink" style={{ paddingLeft: FIRST_INDENT + 28 }}>
        Net cash flow
      </QelText>
      <AmountText amount={amount} size="lg" weight="medium" />
    </View>
  );
}
