import { useMemo, useState } from 'react';
import { useToday } from '@/lib/hooks/useToday';
import { NavButtonComponent } from '@/navigation/bars/NavButton';
import { makeLayoutComponent } from '@/navigation/layouts';
import { DEFAULT_TIMEFRAME, TIMEFRAME_YEAR } from '@common/constants/timeframes';
import { Mobile_CategoryGroupDetailChartQueryDocument, type TransactionFilterInput } from '@common/generated/graphql';
import {
  aggregatesDataAdapter,
  formatFilteredChartDataPoint,
  getEndOfTimeframe,
  type CashFlowTimeframe,
} from '../cashFlowTimeframes';
import { useReport } from '../tabs/useReport';
import { useCashFlowDetailFilters } from '../useCashFlowDetailFilters';
import type { CashFlowDetailScreenProps } from './CashFlowDetailScreen';

/** What the route of a cash-flow detail may be opened with, beside its record. */
export interface CashFlowDetailRouteProps {
  timeframe?: CashFlowTimeframe;
  /** A day of the first period; of the current one, when absent. */
  startDate?: string;
  /** For a figure that leaves out what is dated ahead, as the range of a report may. */
  isUntilToday?: boolean;
  /** Only accounts, tags, owners and businesses are taken over. */
  transactionFilters?: TransactionFilterInput;
}

interface Arguments extends CashFlowDetailRouteProps {
  /** What the detail is about, such as `{ merchants: [merchantId] }`. */
  subject: TransactionFilterInput;
  /** Without it, the sum of all transactions decides. */
  isIncome?: boolean;
}

/** The periods, the chosen one and the filters of a cash-flow detail. */
export function useCashFlowDetail({ subject, transactionFilters, isUntilToday = false, ...props }: Arguments) {
  const filters = useCashFlowDetailFilters({
    initialTimeframe: props.timeframe ?? DEFAULT_TIMEFRAME,
    initialStartDate: props.startDate,
    incomingTransactionFilters: transactionFilters,
  });
  const { timeframe, startDate, endDate, filterCount, openFilters } = filters;
  const matching = {
    ...subject,
    transactionVisibility: filters.transactionVisibility,
    ...filters.cashFlowQueryFilters,
  };

  // The chart reaches to today, or to the period that was asked for, even before its first transaction.
  const [firstStartDate] = useState(startDate);
  const today = useToday();
  const lastDate = firstStartDate > today ? firstStartDate : today;
  const { answer, isCurrent, hasFailed, refetch } = useReport(Mobile_CategoryGroupDetailChartQueryDocument, {
    filters: { ...matching, endDate: isUntilToday ? today : getEndOfTimeframe(TIMEFRAME_YEAR, lastDate) },
  });
  const data = isCurrent ? answer?.data : undefined;

  const isIncome = props.isIncome ?? (data?.summary[0]?.summary.sum ?? 0) > 0;
  const timeframes = useMemo(
    () =>
      data &&
      aggregatesDataAdapter(data, timeframe, (unit, period) =>
        formatFilteredChartDataPoint(unit, period, !isIncome),
      ).filter((row) => row.count > 0 || row.startDate <= lastDate),
    [data, timeframe, isIncome, lastDate],
  );

  const filterButton = useMemo(
    () => ({
      component: makeLayoutComponent(NavButtonComponent, {
        icon: 'filter',
        badgeCount: filterCount,
        onPress: openFilters,
      }),
    }),
    [filterCount, openFilters],
  );

  return {
    timeframe,
    /** The first day of the chosen period. */
    startDate,
    /** For the `NavBar`. */
    filterButton,
    /** All that `CashFlowDetailScreen` needs. */
    detail: {
      timeframe,
      timeframes,
      isIncome,
      startDate,
      transactionFilters: { ...matching, startDate, endDate: isUntilToday && today < endDate ? today : endDate },
      onChangeStartDate: filters.setDateRangeFromStartDate,
      hasFailed,
      onRefresh: refetch,
    } satisfies CashFlowDetailScreenProps,
  };
}
