/*
 * Turns the figures of one tab into rows for the summary list. The tab's type picks the labels,
 * formatters and colours, and the rows are memoized so that the list can skip renders while
 * nothing has changed.
 */
import { useMemo } from 'react';
import { formatCurrency, formatCurrencyWithPlusForIncome } from '@/lib/privacy/formatCurrency';
import { formatThousands } from '@/lib/privacy/formatNumbers';
import { useTheme } from '@/theme/useTheme';
import type { ReportsSummaryRow } from './ReportsSummaryList';

type Figures = {
  type: 'spending' | 'income';
  total: number;
  count: number;
  largest: number;
  average: number;
};

/** The figures under the chart of the spending tab, or of the income tab. */
export function useDisplayTabSummaryRows({ type, total, count, largest, average }: Figures): ReportsSummaryRow[] {
  const { content } = useTheme().variables.color;

  return useMemo(() => {
    const isIncome = type === 'income';
    // Shared by the largest and the average transaction. Income gets a plus formatter and the
    // success colour, spending neither. The largest loses its sign below, so −120 is formatted as
    // 120.
    const single = {
      formatter: isIncome ? formatCurrencyWithPlusForIncome : formatCurrency,
      valueColor: isIncome ? content.success : undefined,
    };
    return [
      {
        label: isIncome ? 'Total income' : 'Total spending',
        value: total,
        formatter: formatCurrency,
        valueColor: isIncome ? content.success : content.danger,
      },
      { label: 'Total transactions', value: count, formatter: (value) => formatThousands(Math.round(value)) },
      { label: 'Largest transaction', value: Math.abs(largest), ...single },
      { label: 'Average transaction', value: average, ...single },
    ];
  }, [type, total, count, largest, average, content]);
}
