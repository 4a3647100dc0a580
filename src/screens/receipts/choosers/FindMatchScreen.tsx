/*
 * Lists transactions that aren't pending, under a reminder of the receipt, and ties the pressed
 * one to the receipt's charge. A press raises a cover and runs the mutation, which ends in a toast
 * and the way back, or in an alert and the list again. The reminder looks the receipt up by
 * retailSyncId while the mutation needs retailTransactionId, so the screen takes both.
 */
import { useState } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { QelView } from '@/components/qel/QelView';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { formatCurrencyWithCode } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { TransactionsListContainerConnected } from '@/screens/transactions/components/TransactionsListContainer';
import { isoDateToMonthAbbreviationAndDayWithToday } from '@common/lib/dates';
import { isNotNil } from '@common/lib/guards';
import { MATCH_RETAIL_TRANSACTION_MUTATION, RETAIL_SYNC_QUERY } from '../documents';
import { getOrder } from '../receiptStatus';

/** A pending transaction may still change, or go. */
const FILTERS = { isPending: false };

const TOAST_MS = 3000;

/**
 * Lies over the list without replacing it, so the list is still mounted if the match fails.
 */
function MatchingCover() {
  return (
    <QelView role="status" className="absolute inset-0 z-20 items-center justify-center bg-background-primary/85">
      <QelView className="items-center gap-sm rounded-default bg-background-primary p-xl shadow-lg">
        <QelSpinner />
        <QelText>Matching transaction...</QelText>
      </QelView>
    </QelView>
  );
}

/** What to look for. */
function ReceiptReminder({ retailSyncId }: { retailSyncId: string }) {
  // A receipt that is already in the cache is shown without another request.
  const { data } = useQuery(RETAIL_SYNC_QUERY, {
    variables: { syncId: retailSyncId },
    fetchPolicy: 'cache-first',
  });
  const order = getOrder(data?.retailSync);
  // Nothing is drawn while the receipt loads, when loading fails or when it has no order. The list
  // below works without the reminder.
  if (!order) return null;
  // A missing fact ends up falsy and is filtered out before joining, so a receipt without a total
  // reads as merchant and date with one dot between them. The total is tested with isNotNil
  // because a plain truth test would drop a total of 0.
  const facts = [
    order.merchantName,
    isNotNil(order.grandTotal) && formatCurrencyWithCode(order.grandTotal, order.currency),
    order.date && isoDateToMonthAbbreviationAndDayWithToday(order.date),
  ];
  return (
    <QelText size="sm" weight="medium" className="px-default py-sm text-center tabular-nums">
      {facts.filter(Boolean).join(' · ')}
    </QelText>
  );
}

type Props = { retailSyncId: string; /** The receipt's charge. */ retailTransactionId: string };

/** Ties a receipt to the transaction that a person picks. */
export function FindMatchScreen({ retailSyncId, retailTransactionId }: Props) {
  const { goBack } = useNavigation();
  const toast = useToast(QelToast, { timeout: TOAST_MS });
  const match = useWrite(MATCH_RETAIL_TRANSACTION_MUTATION);
  const [isMatching, setIsMatching] = useState(false);

  async function matchWith(transactionId: string) {
    // Raised before the request starts, so that the rows are covered while it runs.
    setIsMatching(true);
    try {
      await match({ retailTransactionId, transactionId });
    } catch (error) {
      // Only a failure lowers the cover, so that the person can pick again. The return below then
      // skips the toast and the way back.
      setIsMatching(false);
      return alertFailedWrite(error, {
        title: 'Matching Error',
        text: 'An unexpected error occurred. Please try again.',
      });
    }
    // The cover stays: another press would match a second transaction.
    toast.open({ variant: 'success', title: 'Transaction matched successfully' });
    goBack();
  }

  return (
    <Screen>
      <TransactionsListContainerConnected
        showSearchBar
        showTotal={false}
        filters={FILTERS}
        emptyMessage="No transactions found."
        ListHeaderComponent={<ReceiptReminder retailSyncId={retailSyncId} />}
        onPressTransaction={(transactionId) => void matchWith(transactionId)}
      />
      {isMatching && <MatchingCover />}
    </Screen>
  );
}
