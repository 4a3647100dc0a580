/*
 * Loads the transactions that a block names and lists them as rows that open the detail screen. It
 * follows the same path as the recurring block: ids are checked, queried, put back into the
 * block's order and drawn by RecordRows.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { getTransactionRowProps } from '@/screens/transactions/components/getTransactionRowProps';
import { Transaction } from '@/screens/transactions/components/Transaction';
import { TransactionDetailScreenRoute } from '@/screens/transactions/routes';
import { Mobile_TransactionsMessageBlockDocument, TransactionVisibility } from '@common/generated/graphql';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { TransactionsBlock, type IdsData } from './blockDefinitions';
import { pickByIds, RecordRows, whenIdsAreKnown } from './RecordRows';

/**
 * Lets the background of the card show through the rows.
 */
const TRANSPARENT = { backgroundColor: 'transparent' };

function Transactions({ ids }: IdsData) {
  const { push } = useNavigation();
  const { data, error, refetch } = useQuery(Mobile_TransactionsMessageBlockDocument, {
    // An answer may name transactions that are hidden.
    variables: { ids, transactionVisibility: TransactionVisibility.ALL_TRANSACTIONS },
  });
  // Refetching on this signal brings in changes made elsewhere, for instance on the detail screen
  // that a row opens.
  useReloadOn(['transactions'], refetch);

  // Ids without a match are skipped, so fewer rows than expected may appear. The message about
  // missing transactions comes only when none is found.
  return (
    <RecordRows
      items={pickByIds(ids, data?.allTransactions.results)}
      expectedCount={ids.length}
      rowHeight={Transaction.heightPx}
      hasFailed={!!error}
      onRetry={refetch}
      name="These transactions"
      renderRow={(transaction, isFirst) => (
        <Transaction
          key={transaction.id}
          {...getTransactionRowProps(transaction)}
          showDivider={!isFirst}
          showChevron
          style={TRANSPARENT}
          onPress={() => push(TransactionDetailScreenRoute, { transactionId: transaction.id })}
        />
      )}
    />
  );
}

/**
 * Without ids the inner component isn't mounted, and no query runs.
 */
export const TransactionsBlockRenderer = makeBlockRenderer(TransactionsBlock)(whenIdsAreKnown(Transactions));
