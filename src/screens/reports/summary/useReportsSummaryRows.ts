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
  const { color } = useTheme();
  const showPercent = useSelector(getShowSavingsPercent);

  return useMemo(
    () => [
      {
        label: 'Total income',
        value: totalIncome,
        formatter: formatCurrencyNoCents,
        dotColor: showDots ? color.green : undefined,
        valueColor: color.green,
      },
      {
        label: 'Total expenses',
        value: totalExpenses,
        formatter: formatCurrencyNoCents,
        dotColor: showDots ? color.red : undefined,
        valueColor: color.red,
      },
      {
        label: 'Savings',
        value: showPercent ? Math.max(0, savingsRate) : sumCurrencyAmounts([totalIncome, -totalExpenses]),
        formatter: showPercent ? formatPercentNoDecimals : formatCurrencyNoCents,
        dotColor: showDots ? color.textLight : undefined,
        valueColor: color.text,
        noAnimate: showPercent,
        onPress: () => dispatch(toggleShowSavingsPercent()),
      },
    ],
    [totalIncome, totalExpenses, savingsRate, showDots, showPercent, color, dispatch],
  );
}
