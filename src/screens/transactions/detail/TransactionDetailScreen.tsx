/*
 * Loads one transaction by its id and draws a skeleton, the detail page or a not-found message,
 * depending on the answer. The outer component owns the query, the check whether the transaction
 * has gone and the steps after a deletion. The inner one is mounted only with a transaction, and
 * hands it to the groups of rows together with one shared set of edits. Announced changes refetch
 * the query, and so does a refused edit through `isGone`, which is how a deletion by another
 * member turns the page into the message.
 */
import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { TransactionAttachmentsList } from '../attachments/TransactionAttachmentsList';
import { useTransactionAttachments } from '../attachments/useTransactionAttachments';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { PageBody } from '@/components/pages/PageBody';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { TEST_IDS } from '@common/constants/testIds';
import { SplitTransactionScreenRoute, TransactionDetailScreenRoute } from '../routes';
import { DetailHeader } from './DetailHeader';
import { AnnotationRows, FactRows, StatusRows } from './DetailRows';
import { GET_TRANSACTION_DETAIL, type DetailTransaction } from './documents';
import { SplitTransactionBanner } from './SplitTransactionBanner';
import { TransactionDetailNotFoundMessage } from './TransactionDetailNotFoundMessage';
import { TransactionDetailSplitMessage } from './TransactionDetailSplitMessage';
import { useDeleteTransaction } from './useDeleteTransaction';
import { useTransactionEdits } from './useTransactionEdits';

type DetailProps = { transaction: DetailTransaction; isGone: () => Promise<boolean>; onDeleted: () => void };

function TransactionDetail({ transaction, isGone, onDeleted }: DetailProps) {
  const { id, pending, originalTransaction, splitTransactions } = transaction;
  const { push, showModal, goBack } = useNavigation();
  const canEditPending = useHouseholdPreference('pendingTransactionsCanBeEdited');
  const edits = useTransactionEdits(transaction, isGone);
  const { isDeleting, confirmDeletion } = useDeleteTransaction(transaction, onDeleted);
  const { attachmentItems, showImagePicker, ImagePickerActionSheet } = useTransactionAttachments(
    id,
    transaction.attachments,
  );
  // Only a pending transaction can be locked, and any falsy preference locks it. The lock goes to
  // the header and the fact rows; notes, attachments and status stay open to edits.
  const isLocked = pending && !canEditPending;

  // Opens the split of the original, whichever page this is: part "b" of "a" opens "a", and a
  // transaction that is no part opens itself.
  const openSplits = () =>
    showModal(SplitTransactionScreenRoute, {
      transactionId: originalTransaction?.id ?? id,
      onSubmitSuccess({ updateTransactionSplit }) {
        const parts = updateTransactionSplit?.transaction?.splitTransactions ?? [];
        // The saved split may have dropped the part that this page shows. On the page of "p2", an
        // answer with "p1" and "p3" goes back, while one that still has "p2" stays. A missing
        // answer counts as no parts. The original's own page stays in each case.
        if (originalTransaction && !parts.some((part) => part.id === id)) goBack();
      },
    });

  return (
    <PageBody>
      <DetailHeader transaction={transaction} edits={edits} isLocked={isLocked} onOpenSplits={openSplits} />
      {originalTransaction && (
        <SplitTransactionBanner originalTransaction={originalTransaction} onClickOpenSplits={openSplits} />
      )}
      {splitTransactions.length > 0 && (
        <RowGroup>
          <TransactionDetailSplitMessage
            // The server lists the last part first.
            splits={[...splitTransactions].reverse()}
            onPressTransaction={(transactionId) => push(TransactionDetailScreenRoute, { transactionId })}
          />
        </RowGroup>
      )}
      <FactRows transaction={transaction} edits={edits} isLocked={isLocked} />
      <AnnotationRows transaction={transaction} edits={edits} />
      <RowGroup>
        <View className="px-xl py-default">
          <TransactionAttachmentsList attachments={attachmentItems} showImagePicker={showImagePicker} />
          <ImagePickerActionSheet />
        </View>
      </RowGroup>
      <StatusRows transaction={transaction} edits={edits} />
      {/* A part is removed on the split screen, where the others can make up for it. */}
      {!originalTransaction && (
        <DeleteRow title="Delete transaction" isPending={isDeleting} onPress={confirmDeletion} />
      )}
    </PageBody>
  );
}

export function TransactionDetailScreen({ transactionId }: { transactionId: string }) {
  const { goBack } = useNavigation();
  const { cache } = useApolloClient();
  // Keeps the not-found message from showing after the user's own deletion, while the screen
  // closes.
  const [isDeleted, setIsDeleted] = useState(false);
  const { data, error, refetch } = useQuery(GET_TRANSACTION_DETAIL, { variables: { id: transactionId } });
  // An error takes over the screen only while there is no data, so a failed refetch leaves the
  // loaded page in place.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const transaction = data?.getTransaction;

  useReloadOn(['transactions'], refetch);

  /** Another member may have deleted it a moment ago. */
  const isGone = useStableCallback(async () => {
    // With no transaction at hand there is nothing left to ask the server, so no request is sent.
    if (!transaction) return true;
    const now = await refetch().catch(() => undefined);
    // Only an explicit null means gone. A failed refetch gives `undefined` and so answers false,
    // and the caller then alerts instead of staying silent.
    return now?.data?.getTransaction === null;
  });

  function handleDeleted() {
    // The flag comes first, so that nothing the eviction changes can bring up the not-found
    // message. The cache entry goes last, once the screen has been told to close.
    setIsDeleted(true);
    goBack();
    cache.evict({ id: cache.identify({ __typename: 'Transaction', id: transactionId }) });
  }

  // `undefined` means that no answer has come yet and null that the server found nothing, so the
  // message needs the strict comparison.
  return (
    <Screen backgroundColor="background.page" screenError={screenError} testID={TEST_IDS.TRANSACTIONS.DETAIL_SCREEN}>
      {!data && <PageSkeleton shape="groups" />}
      {transaction && <TransactionDetail transaction={transaction} isGone={isGone} onDeleted={handleDeleted} />}
      {transaction === null && !isDeleted && <TransactionDetailNotFoundMessage onPressOkay={goBack} />}
    </Screen>
  );
}
