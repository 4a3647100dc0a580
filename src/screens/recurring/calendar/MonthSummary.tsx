/*
 * Shows a month's income, expenses and credit card totals in one card. The figures come from
 * `summary`, while the streams and the bill sync connection only decide whether a row offers an
 * action instead. Income and expenses pass that action to the parent, and the card row opens the
 * bill sync education modal.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { RECURRING } from '@common/copy/recurring';
import type { RecurringSummaryFieldsFragment } from '@common/generated/graphql';
import { useSpinwheel } from '../billSync/useSpinwheel';
import { AggregatedSummary } from '../components/AggregatedSummary';
import { AggregateSummaryItem } from '../components/AggregateSummaryItem';
import {
  CREDIT_CARDS_SUMMARY_EDUCATION,
  EXPENSE_SUMMARY_EDUCATION,
  INCOME_SUMMARY_EDUCATION,
  SET_UP_BILL_SYNC_EDUCATION,
} from '../education/contents';
import type { useRecurringStreams } from '../review/useRecurringStreams';
import { EducationModalRoute } from '../routes';

interface Props {
  summary: RecurringSummaryFieldsFragment;
  streams: ReturnType<typeof useRecurringStreams>;
  disabled: boolean;
  onAdd: () => void;
}

/** A month's income, expenses and card bills. A kind that the household has none of offers to add some. */
export function MonthSummary({ summary, streams, disabled, onAdd }: Props) {
  const { showModal } = useNavigation();
  const { connectionStatus, isLoadingCreditReport, error: creditReportError } = useSpinwheel();
  // While the streams load, or after they fail, a false `hasIncome` proves nothing, so no offer to
  // add income may appear. The month's own count must be zero as well: one income item in the
  // month keeps the figures, even with no known stream.
  const areStreamsKnown = !disabled && !streams.isLoading && !streams.error;
  // The card row waits for the credit report in the same way, since `isConnected` means little
  // before that has loaded.
  const isLinkKnown = !disabled && !isLoadingCreditReport && !creditReportError;

  return (
    <AggregatedSummary disabled={disabled}>
      <AggregateSummaryItem
        title="Income"
        completedText="received"
        aggregatedSummary={summary.income}
        education={INCOME_SUMMARY_EDUCATION}
        isEmpty={areStreamsKnown && !streams.hasIncome && summary.income.count === 0}
        emptyText={RECURRING.SUMMARY.EMPTY_INCOME}
        onEmptyAction={onAdd}
      />
      <AggregateSummaryItem
        title="Expenses"
        aggregatedSummary={summary.expense}
        education={EXPENSE_SUMMARY_EDUCATION}
        isEmpty={areStreamsKnown && !streams.hasExpenses && summary.expense.count === 0}
        emptyText={RECURRING.SUMMARY.EMPTY_EXPENSES}
        onEmptyAction={onAdd}
      />
      <AggregateSummaryItem
        title="Credit Cards"
        aggregatedSummary={summary.creditCard}
        education={CREDIT_CARDS_SUMMARY_EDUCATION}
        isEmpty={isLinkKnown && !connectionStatus.isConnected && summary.creditCard.count === 0}
        emptyText={RECURRING.SUMMARY.EMPTY_CREDIT_CARDS}
        onEmptyAction={() => showModal(EducationModalRoute, SET_UP_BILL_SYNC_EDUCATION)}
      />
    </AggregatedSummary>
  );
}
