/*
 * Lists the transactions of one chosen period and puts that period's total, a chart and the
 * caller's cards into the list's header. It keeps no state of its own: the chart is handed
 * `onChangeStartDate`, and the caller answers with a new `startDate` and new `transactionFilters`.
 * These two must describe the same period, because the total and the captions follow the first
 * while the list follows the second.
 */
import type { ReactNode } from 'react';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { DetailFigure } from '@/components/pages/DetailFigure';
import { OverviewColumn } from '@/components/pages/Overview';
import { QelView } from '@/components/qel/QelView';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { TransactionsListContainer } from '@/screens/transactions/components/TransactionsListContainer';
import { cn } from '@/theme/classNames';
import type { TransactionFilterInput } from '@common/generated/graphql';
import { formatDateForTimeframe } from '@common/lib/dates';
import { CashFlowDetailChart } from '../cashFlowDetail/CashFlowDetailChart';
import type { CashFlowTimeframe, FilteredTimeframeRow } from '../cashFlowTimeframes';

export interface CashFlowDetailScreenProps {
  timeframe: CashFlowTimeframe;
  /** In their own direction: spending counts positive, unless `isIncome`. Absent while they load. */
  timeframes?: readonly FilteredTimeframeRow[];
  /**
   * Must agree with how the rows were signed: a sum of 50 reads as received when this is true and
   * as spent when it is false.
   */
  isIncome: boolean;
  /** The first day of the chosen period. */
  startDate: string;
  onChangeStartDate: (startDate: string) => void;
  /** Those of the chosen period. */
  transactionFilters: TransactionFilterInput;
  /**
   * Takes precedence over `timeframes`: the error replaces the figure and the chart even when rows
   * are at hand, while the list stays below.
   */
  hasFailed?: boolean;
  onRefresh: () => unknown;
  /** Cards between the chart and the transactions. */
  children?: ReactNode;
}

function PeriodFigure({ row, isIncome, period }: { row?: FilteredTimeframeRow; isIncome: boolean; period: string }) {
  // A period without a row of its own counts as zero, so the note falls back to "No transactions".
  const { sum, count, avg } = row ?? { sum: 0, count: 0, avg: 0 };
  // The comparison runs before the equality. For spending, a sum of 120 gives `false === true`, so
  // "Spent"; a refund of -30 gives `false === false`, so "Received". The figure itself drops the
  // sign, which leaves this word to carry the direction.
  const cameIn = isIncome === sum >= 0;
  return (
    <DetailFigure
      caption={`${cameIn ? 'Received' : 'Spent'} in ${period}`}
      figure={formatCurrency(Math.abs(sum))}
      note={
        count > 0
          ? `${pluralize('transaction', count, { inclusive: true })}, ${formatCurrency(Math.abs(avg))} on average`
          : 'No transactions'
      }
    />
  );
}

/** The cash flow of one category, group or merchant: its periods, and the transactions of the chosen one. */
export function CashFlowDetailScreen({
  timeframes,
  hasFailed,
  onRefresh,
  transactionFilters,
  children,
  ...chart
}: CashFlowDetailScreenProps) {
  const { startDate, timeframe, isIncome } = chart;
  const period = formatDateForTimeframe(startDate, timeframe);
  // What has never had a transaction has none.
  const hasChart = timeframes?.length !== 0;

  // While the rows load, `hasChart` is already true, so the header reserves the chart's height and
  // the list doesn't jump when they arrive.
  function renderFigure() {
    if (hasFailed) return <InlineError message="We couldn't load the chart." onRetry={onRefresh} />;
    if (!timeframes) return <LoadingArea />;
    return (
      <>
        <PeriodFigure row={timeframes.find((row) => row.startDate === startDate)} isIncome={isIncome} period={period} />
        {hasChart && <CashFlowDetailChart timeframes={timeframes} {...chart} />}
      </>
    );
  }

  return (
    <TransactionsListContainer
      filters={transactionFilters}
      showTotal={false}
      keepsPlace
      onRefresh={onRefresh}
      emptyMessage={`No transactions in ${period}`}
      ListHeaderComponent={
        <QelView className="pb-sm">
          <OverviewColumn
            figure={<QelView className={cn('gap-default', hasChart && 'min-h-[300px]')}>{renderFigure()}</QelView>}
          >
            {children}
          </OverviewColumn>
        </QelView>
      }
    />
  );
}
