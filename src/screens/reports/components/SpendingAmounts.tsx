/*
 * Shows income, expenses and savings as three rows of one shared layout. The totals come in as
 * props, and the one piece of state here is whether the last row shows the savings as an amount or
 * as a rate. The first two rows hand their presses to the caller, while the savings row handles
 * its own.
 */
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { Dot } from '@/components/kit/feedback/Dot';
import { DashedLine } from '@/components/kit/layout/DashedLine';
import { AnimateNumber } from '@/components/kit/motion/AnimateNumber';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { formatPercentNoDecimals } from '@/lib/privacy/formatNumbers';
import { cn } from '@/theme/classNames';
import type { ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';

interface ItemProps {
  label: string;
  /** A literal colour. */
  color: string;
  /**
   * A ready-made node rather than a number, so that the savings row can pass its switching content
   * through the same layout.
   */
  amount: ReactNode;
  loading?: boolean;
  isLast?: boolean;
  /**
   * Also decides the look: without it the row gets no hover or pressed background.
   */
  onPress?: () => void;
}

/**
 * While loading, a dash stands in and `amount` isn't mounted, so a missing total that defaults to
 * 0 doesn't pass for a real zero.
 */
function SpendingAmountItem({ label, color, amount, loading, isLast, onPress }: ItemProps) {
  return (
    <QelPressable
      onPress={onPress}
      className={cn(
        'min-h-12 flex-row items-center gap-sm px-default',
        onPress && 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        !isLast && 'border-b border-divider-primary',
      )}
    >
      <Dot color={color} size={8} />
      <QelText>{label}</QelText>
      <View className="ml-auto">{loading ? <QelText color="secondary">-</QelText> : amount}</View>
    </QelPressable>
  );
}

interface Props {
  income?: number;
  expense?: number;
  savings?: number;
  savingsRate?: number;
  onPressIncome?: () => void;
  onPressExpense?: () => void;
  loading?: boolean;
}

/** The totals of a period. A press on the savings switches between their amount and their rate. */
export function SpendingAmounts({
  income = 0,
  expense = 0,
  savings = 0,
  savingsRate = 0,
  onPressIncome,
  onPressExpense,
  loading,
}: Props) {
  // Two sources of colour: the dots of income and expenses take fixed palette steps, the savings
  // dot takes the theme's text colour.
  const { color, variables } = useTheme();
  // Kept apart from `loading`, so the choice survives a change of period for as long as the
  // component stays mounted.
  const [showsRate, setShowsRate] = useState(false);
  // The text colour belongs to the row and not to the sign of the value: negative savings keep the
  // primary colour. Unlike the amount, the rate is cut off at zero, so a rate of -0.25 is
  // formatted as 0.
  const renderAmount = (value: number, textColor: ColorName) => (
    <AnimateNumber value={value} formatter={formatCurrencyNoCents} color={textColor} fontStyle="medium" />
  );

  return (
    <View>
      <SpendingAmountItem
        label="Income"
        color={color.green9}
        amount={renderAmount(income, 'content.success')}
        loading={loading}
        onPress={onPressIncome}
      />
      <SpendingAmountItem
        label="Expenses"
        color={color.red9}
        amount={renderAmount(expense, 'content.danger')}
        loading={loading}
        onPress={onPressExpense}
      />
      <SpendingAmountItem
        isLast
        label={showsRate ? 'Savings rate' : 'Savings'}
        color={variables.color.content.primary}
        loading={loading}
        onPress={() => setShowsRate(!showsRate)}
        amount={
          <View className="pb-3xs">
            {showsRate ? (
              <QelText weight="medium" className="tabular-nums">
                {formatPercentNoDecimals(Math.max(0, savingsRate))}
              </QelText>
            ) : (
              renderAmount(savings, 'content.primary')
            )}
            <DashedLine />
          </View>
        }
      />
    </View>
  );
}
