/*
 * Builds the three rows of the cash flow summary. The last one shows savings as an amount or as a
 * percentage, by a choice kept in the store. A press on it dispatches the toggle, the selector
 * returns the new choice, and the rows are built again with the matching value and formatter.
 */
import { useMemo } from 'react';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { formatPercentNoDecimals } from '@/lib/privacy/formatNumbers';
import { useDispatch, useSelector } from '@/state/hooks';
import { getShowSavingsPercent } from '@/state/persistentUi/selectors';
import { toggleShowSavingsPercent } from '@/state/persistentUi/slice';
import { useTheme } from '@/theme/useTheme';
import { sumCurrencyAmounts } from '@common/lib/money';
import type { ReportsSummaryRow } from './ReportsSummaryList';

/** Income, expenses and savings. Both totals are positive; the savings rate is a fraction. */
export function useReportsSummaryRows(
  totalIncome: number,
  totalExpenses: number,
  savingsRate: number,
  { showDots = true }: { showDots?: boolean } = {},
): ReportsSummaryRow[] {
  const dispatch = useDispatch();
  const { color, variables } = useTheme();
  const { content } = variables.color;
  // The two modes differ when more is spent than earned: with 5000 in and 6000 out, the amount is
  // −1000 but the percentage stops at 0. Turning to percent skips the animation, so no amount is
  // counted down to a fraction.
  const showPercent = useSelector(getShowSavingsPercent);

  return useMemo(
    () => [
      {
        label: 'Total income',
        value: totalIncome,
        formatter: formatCurrencyNoCents,
        dotColor: showDots ? color.green9 : undefined,
        valueColor: content.success,
      },
      {
        label: 'Total expenses',
        value: totalExpenses,
        formatter: formatCurrencyNoCents,
        dotColor: showDots ? color.red9 : undefined,
        valueColor: content.danger,
      },
      {
        label: 'Savings',
        value: showPercent ? Math.max(0, savingsRate) : sumCurrencyAmounts([totalIncome, -totalExpenses]),
        formatter: showPercent ? formatPercentNoDecimals : formatCurrencyNoCents,
        dotColor: showDots ? content.secondary : undefined,
        valueColor: content.primary,
        noAnimate: showPercent,
        onPress: () => dispatch(toggleShowSavingsPercent()),
      },
    ],
    [totalIncome, totalExpenses, savingsRate, showDots, showPercent, color, content, dispatch],
  );
}
