/*
 * Lists the transactions linked to a goal within one calendar month, and names that month in the
 * title.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { TransactionsListContainer } from '@/screens/transactions/components/TransactionsListContainer';
import { formatISODate, parseISODate, toISODate } from '@common/lib/dates';

interface Props {
  goalId: string;
  /** Any day of the month. */
  month: string;
}

/** The transactions behind one bar of a goal's months. */
export function GoalTransactionsModalScreen({ goalId, month }: Props) {
  // The day is widened to its whole month: 2024-02-10 gives a filter from 2024-02-01 to
  // 2024-02-29.
  const day = parseISODate(month);
  return (
    <Screen>
      <CloseBar title={`${formatISODate(month, 'MMMM')} Contributions`} />
      <TransactionsListContainer
        emptyMessage="No contributions this month"
        filters={{ goalId, startDate: toISODate(day.startOf('month')), endDate: toISODate(day.endOf('month')) }}
      />
    </Screen>
  );
}
