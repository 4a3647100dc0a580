/*
 * Shows what came before a calendar item, below its row. ItemHistory chooses the source:
 * transactions for a stream with a merchant, otherwise the recent statements of its liability
 * account. Both sources map their answer to HistoryRow elements and pass them to History, which
 * draws the heading and the loading, failed and empty states alike for the two.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { TransactionDetailScreenRoute } from '@/screens/transactions/routes';
import { RECURRING } from '@common/copy/recurring';
import { Mobile_GetEventPopoverTransactionsDocument } from '@common/generated/graphql';
import type { CalendarItem } from '../calendar/useRecurringMonth';
import { useLastStatements } from '../review/useLastStatements';
import { HistoryRow } from './HistoryRow';

/**
 * The limit sent with the statements query, not a cut made afterwards.
 */
const STATEMENT_COUNT = 3;

interface HistoryProps {
  title: string;
  emptyText: string;
  isLoading: boolean;
  hasFailed: boolean;
  rows: ReactNode[];
}

/**
 * Rows are drawn whatever the flags say, so what has been loaded stays in view. The empty text has
 * to wait until loading is over and nothing has failed, or it would claim that there is no history
 * too early.
 */
function History({ title, emptyText, isLoading, hasFailed, rows }: HistoryProps) {
  return (
    <View>
      <View className="border-t border-divider-primary bg-background-secondary px-default py-xs">
        <QelText role="heading" aria-level={3} size="xs" weight="medium" color="secondary">
          {title}
        </QelText>
      </View>
      {rows}
      {isLoading && (
        <View className="h-24 items-center justify-center">
          <QelSpinner size="sm" />
        </View>
      )}
      {hasFailed && <InlineError className="py-lg" />}
      {!isLoading && !hasFailed && rows.length === 0 && (
        <QelText size="sm" color="secondary" className="p-default text-center">
          {emptyText}
        </QelText>
      )}
    </View>
  );
}

/**
 * endDate is the item's own day, so the list stops there even when later transactions exist.
 */
function MerchantHistory({ merchantId, endDate }: { merchantId: string; endDate: string }) {
  const { push } = useNavigation();
  const { data, error, isLoadingInitialData, refetch } = useQuery(Mobile_GetEventPopoverTransactionsDocument, {
    variables: { merchantId, endDate },
  });
  // Refetches when transactions change, such as after an edit on the detail screen that a row
  // opens.
  useReloadOn(['transactions'], refetch);
  // An error counts as a failure only while there is no data; a failed refetch leaves the earlier
  // rows standing.
  return (
    <History
      title="Last transactions"
      emptyText={RECURRING.MERCHANT_TRANSACTIONS_EMPTY}
      isLoading={isLoadingInitialData}
      hasFailed={!data && !!error}
      rows={(data?.allTransactions.results ?? []).map(({ id, date, amount }) => (
        <HistoryRow
          key={id}
          date={date}
          amount={amount}
          onPress={() => push(TransactionDetailScreenRoute, { transactionId: id })}
        />
      ))}
    />
  );
}

/**
 * Takes the id of the liability account itself, not that of the account nested in it.
 */
function StatementHistory({ liabilityAccountId }: { liabilityAccountId: string }) {
  const { statements, isLoadingStatements, error } = useLastStatements({
    creditReportLiabilityAccountId: liabilityAccountId,
    limit: STATEMENT_COUNT,
  });
  // A bill of 120 is turned into -120, because HistoryRow expects signed amounts and would colour
  // a positive one as income. Null is kept apart, since negating it gives -0, which would read as
  // a zero amount instead of Pending.
  return (
    <History
      title={RECURRING.LIABILITY_RECENT_BALANCES_HEADER}
      emptyText={RECURRING.LIABILITY_RECENT_BALANCES_EMPTY}
      isLoading={isLoadingStatements}
      hasFailed={statements.length === 0 && !!error}
      rows={statements.map(({ id, dueDate, billAmount }) => (
        <HistoryRow key={id} date={dueDate} amount={billAmount == null ? null : -billAmount} />
      ))}
    />
  );
}

/** What came before an item: its merchant's transactions up to that day, or its account's statements. */
export function ItemHistory({ stream, date }: CalendarItem) {
  // The merchant wins if a stream has both. With neither, nothing is drawn.
  const { merchant, creditReportLiabilityAccount: liability } = stream;
  if (merchant) return <MerchantHistory merchantId={merchant.id} endDate={date} />;
  return liability && <StatementHistory liabilityAccountId={liability.id} />;
}
