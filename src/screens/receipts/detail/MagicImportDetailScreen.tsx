/*
 * Loads one receipt and offers what its present state allows. The outer screen deals with loading,
 * errors and a receipt that no longer exists; ReceiptDetail draws the rest from the status and
 * from whether the charge has a transaction. While the receipt is being read, a poll is mounted
 * and editing is off. After that the header, items and amounts work on one shared edits object,
 * and new values arrive through the query's data.
 */
import { Banner } from '@/components/kit/feedback/Banner';
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { PageBody } from '@/components/pages/PageBody';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { TransactionDetailScreenRoute } from '@/screens/transactions/routes';
import { RetailSyncStatus } from '@common/generated/graphql';
import { describeForeignReceipt, RECEIPTS } from '@common/copy/receipts';
import { ReadingPoll } from '../components/ReadingPoll';
import { RETAIL_SYNC_QUERY } from '../documents';
import { getCharge, getOrder, type Receipt } from '../receiptStatus';
import { FindMatchScreenRoute } from '../routes';
import { useCreateInferredTransaction } from '../useCreateInferredTransaction';
import { useDeleteMagicImport } from '../useDeleteMagicImport';
import { useUnlinkReceipt } from '../useUnlinkReceipt';
import { ForeignAmounts } from './ForeignAmounts';
import { ReceiptAmounts } from './ReceiptAmounts';
import { ReceiptHeader } from './ReceiptHeader';
import { ReceiptItems } from './ReceiptItems';
import { useReceiptEdits } from './useReceiptEdits';

/**
 * Matching needs a charge to tie a transaction to, so a receipt without one can only have a
 * transaction created for it.
 */
function UnmatchedActions({ receipt }: { receipt: Receipt }) {
  const { showModal } = useNavigation();
  // The flag disables the button while the work runs, so that a second press does not start
  // another creation.
  const [createTransaction, { isCompletingRetailSync }] = useCreateInferredTransaction();
  const retailTransactionId = getCharge(receipt)?.id;
  return (
    <QelView className="gap-xs">
      {!!retailTransactionId && (
        <QelButton
          size="lg"
          variant="primary"
          onPress={() => showModal(FindMatchScreenRoute, { retailSyncId: receipt.id, retailTransactionId })}
        >
          Find match
        </QelButton>
      )}
      <QelButton
        size="lg"
        isLoading={isCompletingRetailSync}
        disabled={isCompletingRetailSync}
        onPress={() => createTransaction(receipt)}
      >
        Create transaction
      </QelButton>
    </QelView>
  );
}

/**
 * Mounted only once there is a receipt, so the hooks below can take it without checking for null.
 */
function ReceiptDetail({ receipt }: { receipt: Receipt }) {
  const { goBack, push } = useNavigation();
  // The hook is given goBack because this page has nothing left to show once its receipt is
  // deleted.
  const [isDeleting, remove] = useLoading(useDeleteMagicImport('delete', goBack));
  const retake = useDeleteMagicImport('retake', goBack);
  const [isUnlinking, unlink] = useUnlinkReceipt(receipt);
  const order = getOrder(receipt);
  // One object serves the header, items, amounts and currency banner, and its savingKey tells
  // which of them is being saved.
  const edits = useReceiptEdits(order);
  // Locks the header and hides the amounts, as their values may not have been read yet.
  const isReading = receipt.status === RetailSyncStatus.IN_PROGRESS;
  const hasFailed = receipt.status === RetailSyncStatus.FAILED;
  // Decides the lower end of the page: with an id there are links to view and unlink, without one
  // there are buttons to replace and delete. A matched receipt therefore has to be unlinked before
  // it can be deleted here.
  const transactionId = getCharge(receipt)?.transaction?.id;

  // The order's currency is set only for amounts that aren't in dollars, so its presence alone
  // brings up the currency banner, and saveCurrency(true) declares them to be dollars. Finding a
  // match or creating a transaction is offered in the PENDING_MATCHES status and in no other.
  return (
    <PageBody>
      {isReading && <ReadingPoll syncId={receipt.id} />}
      <ReceiptHeader receipt={receipt} edits={edits} isEditable={!isReading} />
      {hasFailed && (
        <Banner type="info" icon="info">
          {RECEIPTS.UNREADABLE_HINT}
        </Banner>
      )}
      {order?.currency && !isReading && (
        <ForeignAmounts
          text={describeForeignReceipt(order.currency, !!transactionId)}
          isSaving={edits.savingKey === 'currency'}
          onCorrect={() => void edits.saveCurrency(true)}
        />
      )}
      {order?.mayHideAnother && !isReading && (
        <Banner type="info" icon="info">
          {RECEIPTS.SECOND_HINT}
        </Banner>
      )}
      {order && !isReading && (
        <>
          <ReceiptItems order={order} edits={edits} />
          <ReceiptAmounts order={order} edits={edits} />
        </>
      )}
      {receipt.status === RetailSyncStatus.PENDING_MATCHES && <UnmatchedActions receipt={receipt} />}
      {transactionId ? (
        <>
          <QelButton size="lg" onPress={() => push(TransactionDetailScreenRoute, { transactionId })}>
            View transaction
          </QelButton>
          <DeleteRow
            icon="unlink"
            title="Unlink from transaction"
            isPending={isUnlinking}
            onPress={() => void unlink()}
          />
        </>
      ) : (
        !isReading && (
          <>
            <QelButton size="lg" onPress={() => void retake(receipt.id)}>
              {hasFailed ? 'Retake' : 'Replace image'}
            </QelButton>
            <DeleteRow title="Delete receipt" isPending={isDeleting} onPress={() => void remove(receipt.id)} />
          </>
        )
      )}
    </PageBody>
  );
}

/** One receipt, with every value to correct. Each correction is saved at once. */
export function MagicImportDetailScreen({ retailSyncId }: { retailSyncId: string }) {
  const { data, error, refetch } = useQuery(RETAIL_SYNC_QUERY, { variables: { syncId: retailSyncId } });
  // An error takes over the screen only while there is no data, so a failed reload leaves the
  // receipt in view.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // ReadingPoll announces a change to receipts when it completes, and corrections elsewhere can do
  // the same.
  useReloadOn(['receipts'], refetch);

  function renderBody() {
    if (!data) return <PageSkeleton shape="groups" />;
    // An answer without a receipt differs from no answer yet: the first means that it is gone, the
    // second still shows the skeleton.
    if (!data.retailSync) return <Empty icon="receipt" title="This receipt is gone" />;
    return <ReceiptDetail receipt={data.retailSync} />;
  }
  return <Screen screenError={screenError}>{renderBody()}</Screen>;
}
