/*
 * Shows one reconciliation record, the purchases it covers and the transfer used for it, with the
 * transactions grouped by day. The record comes from a single query, which runs again when goals
 * or transactions change. Deletion goes through a confirmation modal that receives the write and
 * the way back as callbacks, so this screen owns the mutation while the modal handles progress and
 * failure.
 */
import { groupBy } from 'es-toolkit';
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { Skeleton } from '@/components/kit/feedback/Skeleton';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import {
  DELETE_GOAL_RECONCILIATION_RECORDS_MUTATION,
  GOAL_RECONCILIATION_TRANSACTION_INFO_QUERY,
} from '../shared/documents';
import { getTransactionRowProps } from '@/screens/transactions/components/getTransactionRowProps';
import { Transaction } from '@/screens/transactions/components/Transaction';
import { TransactionDetailScreenRoute } from '@/screens/transactions/routes';
import type { GoalReconciliationTransactionFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { sumCurrencyAmounts } from '@common/lib/money';
import { DeleteReconciliationConfirmationScreenRoute } from '../routes';
import { ReconciliationRow } from './ReconciliationRow';

/**
 * Null or undefined hides the section altogether, while an empty array still shows its title.
 */
type SectionProps = { label: string; transactions?: Maybe<readonly GoalReconciliationTransactionFieldsFragment[]> };

function TransactionSection({ label, transactions }: SectionProps) {
  const { push } = useNavigation();
  if (!transactions) return null;
  // Newest day first. ISO dates sort correctly as text, so "2025-10-20" comes before "2025-09-15"
  // without being parsed.
  const days = Object.entries(groupBy(transactions, ({ date }) => date)).sort(([a], [b]) => b.localeCompare(a));

  // Each day's header shows the size of the net sum, not a sum of sizes: -30 and 10 on one day
  // give 20. The first transaction of a day has no divider, as the header already sets it apart.
  return (
    <RowGroup isList title={label}>
      {days.map(([date, ofDay]) => (
        <View key={date} className="border-b border-divider-primary">
          <View className="flex-row justify-between bg-background-secondary px-default py-xs">
            <QelText size="sm" color="secondary">
              {isoDateToAbbreviatedMonthDayAndYear(date)}
            </QelText>
            <QelText size="sm" color="secondary" className="tabular-nums">
              {formatCurrency(Math.abs(sumCurrencyAmounts(ofDay.map(({ amount }) => amount))))}
            </QelText>
          </View>
          {ofDay.map((transaction, index) => (
            <Transaction
              key={transaction.id}
              {...getTransactionRowProps(transaction)}
              showDivider={index > 0}
              onPress={() => push(TransactionDetailScreenRoute, { transactionId: transaction.id })}
            />
          ))}
        </View>
      ))}
    </RowGroup>
  );
}

/** One covering: the purchases, and the transfer that paid for them. */
export function ReconciliationDetailScreen({ recordId }: { recordId: string }) {
  const { goBack, showModal } = useNavigation();
  const { data, error, refetch } = useQuery(GOAL_RECONCILIATION_TRANSACTION_INFO_QUERY, {
    variables: { id: recordId },
  });
  // Transactions count as well as goals, because the record's amount and its lists can change when
  // a transaction is edited.
  useReloadOn(['goals', 'transactions'], refetch);
  const deleteRecords = useWrite(DELETE_GOAL_RECONCILIATION_RECORDS_MUTATION);
  // An error discards the record even if older data is at hand, which also takes the delete button
  // away.
  const record = error ? undefined : data?.goalReconciliationTransactionInfo;

  // Takes the record as an argument, so the callbacks keep working with the one that was on screen
  // when the modal opened.
  const openDeletion = ({ transaction }: NonNullable<typeof record>) =>
    showModal(DeleteReconciliationConfirmationScreenRoute, {
      transactionId: transaction?.id ?? '',
      // Being async, it turns the throw below into a rejection, which the modal catches and
      // reports like a failed write.
      async onConfirmDelete() {
        if (!transaction) throw new Error('Missing transaction ID');
        await deleteRecords({ transactionId: transaction.id });
      },
      onDelete: goBack,
    });

  // The order matters: a failure or an answer without a record gets a message, and only what is
  // left without a record counts as loading.
  function renderContent() {
    if (error || (data && !record)) {
      return (
        <QelText color="secondary" className="p-2xl text-center">
          {error ? 'Failed to load reconciliation details.' : 'Reconciliation record not found.'}
        </QelText>
      );
    }
    // The heights serve as keys too, so they have to differ.
    if (!record) return [72, 120, 80].map((height) => <Skeleton key={height} width="100%" height={height} />);
    // The single transfer is wrapped in an array to reuse the section. If there is none, the null
    // or undefined passes through and the section is left out.
    return (
      <>
        <RowGroup>
          <ReconciliationRow record={record} dateLabel="Reconciled" />
        </RowGroup>
        <TransactionSection label="External spending transactions" transactions={record.spendingTransactions} />
        <TransactionSection
          label="Transaction used to reconcile"
          transactions={record.transaction && [record.transaction]}
        />
      </>
    );
  }

  // The delete button exists only with a record, so `openDeletion` never gets undefined.
  return (
    <Screen backgroundColor="background.page">
      <NavBar right={record && { icon: 'trash', accessibilityLabel: 'Delete', onPress: () => openDeletion(record) }} />
      <PageBody>{renderContent()}</PageBody>
    </Screen>
  );
}
