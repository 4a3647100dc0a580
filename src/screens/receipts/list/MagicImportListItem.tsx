/*
 * Draws one receipt as a card whose parts depend on its sync status and on whether its first
 * charge has a transaction. The pressable part opens either that transaction or the receipt's own
 * details, and shows a spinner while the receipt is being read, nothing in that place after a
 * failure, and the total otherwise. A matched receipt gets its menu beside the pressable, an
 * unmatched one a row of buttons below it, and a failed one a hint with retake and delete. The
 * card keeps no copy of the receipt: its parts derive what they show from the `retailSync` prop
 * through the helpers of `receiptStatus`.
 */
import { Banner } from '@/components/kit/feedback/Banner';
import { Skeleton } from '@/components/kit/feedback/Skeleton';
import { Icon } from '@/components/kit/media/Icon';
import { Image } from '@/components/kit/media/Image';
import { ContextMenu } from '@/components/kit/overlays/ContextMenu';
import { QelButton } from '@/components/qel/QelButton';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyWithCode } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { TransactionDetailScreenRoute } from '@/screens/transactions/routes';
import { RetailSyncStatus } from '@common/generated/graphql';
import { RECEIPTS } from '@common/copy/receipts';
import { isoDateToMonthAbbreviationAndDayWithToday } from '@common/lib/dates';
import { MagicImportDestructiveButton } from '../components/MagicImportDestructiveButton';
import { ReceiptStatus } from '../components/ReceiptStatus';
import {
  getCharge,
  getMatchedTransactionsCount,
  getOrder,
  getPicture,
  getStatusLook,
  isTotalInDoubt,
  type Receipt,
} from '../receiptStatus';
import { FindMatchScreenRoute, MagicImportDetailScreenRoute } from '../routes';
import { useCreateInferredTransaction } from '../useCreateInferredTransaction';
import { useDeleteMagicImport } from '../useDeleteMagicImport';
import { useUnlinkReceipt } from '../useUnlinkReceipt';

type Props = { retailSync: Receipt };

/** What its buttons call it, for those who hear one after the other. */
function getName(receipt: Receipt) {
  // A receipt without an order, or with an empty merchant name, is called plain "receipt", so a
  // label never ends in "from" with nothing after it.
  const merchantName = getOrder(receipt)?.merchantName;
  return merchantName ? `receipt from ${merchantName}` : 'receipt';
}

function Thumbnail({ retailSync }: Props) {
  // A receipt without an attachment, or whose attachment has no thumbnail, gets the icon in a box
  // of the same size, so rows line up either way.
  const uri = getPicture(retailSync)?.thumbnailUrl;
  return (
    <QelView className="size-10 items-center justify-center overflow-hidden rounded-sm bg-background-secondary">
      {uri ? (
        <Image source={{ uri }} width={40} height={40} resizeMode="cover" />
      ) : (
        <Icon name="receipt" size={18} color="content.secondary" />
      )}
    </QelView>
  );
}

function Total({ retailSync }: Props) {
  // The empty object lets the destructuring work when there is no order. The check below is for a
  // number rather than for truthiness, so a total of 0 is still formatted as an amount, while null
  // or undefined becomes "--".
  const { grandTotal: total, currency } = getOrder(retailSync) ?? {};
  return (
    <QelView className="items-end">
      <QelText weight="medium" className="tabular-nums">
        {typeof total === 'number' ? formatCurrencyWithCode(total, currency) : '--'}
      </QelText>
      {!!retailSync.createdAt && (
        <QelText size="sm" color="secondary">
          {isoDateToMonthAbbreviationAndDayWithToday(retailSync.createdAt)}
        </QelText>
      )}
    </QelView>
  );
}

function UnmatchedActions({ retailSync }: Props) {
  const { showModal } = useNavigation();
  // The hook's own flag drives both the spinner and `disabled`, so a second press can't start
  // another transaction while the first is being completed.
  const [createTransaction, { isCompletingRetailSync }] = useCreateInferredTransaction();
  // Bound to the kind of removal here and given the receipt's id when pressed, unlike
  // `useUnlinkReceipt`, which takes the whole receipt at render.
  const retake = useDeleteMagicImport('retake');
  // This is the id of the charge on the receipt, not of a bank transaction; an unmatched receipt
  // has the former without the latter.
  const retailTransactionId = getCharge(retailSync)?.id;
  const name = getName(retailSync);

  // The match screen needs both the receipt and its charge. Where the order has no charge, the
  // menu entry is still listed but pressing it opens nothing.
  function findMatch() {
    if (retailTransactionId) showModal(FindMatchScreenRoute, { retailSyncId: retailSync.id, retailTransactionId });
  }

  return (
    <QelView className="flex-row gap-xs px-default pb-default">
      <QelButton
        aria-label={`Create transaction from ${name}`}
        className="flex-1 px-xs"
        isLoading={isCompletingRetailSync}
        disabled={isCompletingRetailSync}
        onPress={() => createTransaction(retailSync)}
      >
        Create transaction
      </QelButton>
      <MagicImportDestructiveButton id={retailSync.id} name={name} type="delete" />
      <ContextMenu
        actions={[
          { title: 'Find match', icon: 'search', onPress: findMatch },
          { title: 'Replace image', icon: 'camera', onPress: () => void retake(retailSync.id) },
        ]}
      >
        <QelButton aria-label={`More actions for ${name}`} icon={<Icon name="more-horizontal" />} />
      </ContextMenu>
    </QelView>
  );
}

/** For one that met a transaction, which its card opens. */
function MatchedActions({ retailSync }: Props) {
  const { showModal } = useNavigation();
  // The hook must run on each render, so it is called up here; the returned `unlink` starts the
  // work from the menu, and `isUnlinking` turns the menu's button into a spinner meanwhile.
  const [isUnlinking, unlink] = useUnlinkReceipt(retailSync);
  // Pressing a matched card leads to the transaction, so this entry is how the receipt's own
  // details are reached from the row.
  const openDetails = () => showModal(MagicImportDetailScreenRoute, { retailSyncId: retailSync.id });
  return (
    <ContextMenu
      actions={[
        { title: 'Receipt details', icon: 'receipt', onPress: openDetails },
        { title: 'Unlink from transaction', icon: 'unlink', style: 'destructive', onPress: () => void unlink() },
      ]}
    >
      <QelButton
        variant="text"
        className="mr-2xs"
        aria-label={`More actions for ${getName(retailSync)}`}
        isLoading={isUnlinking}
        icon={<Icon name="more-horizontal" />}
      />
    </ContextMenu>
  );
}

/** One receipt of the list, with what can be done about it. */
export function MagicImportListItem({ retailSync }: Props) {
  const { push, showModal } = useNavigation();
  const { id, status } = retailSync;
  const order = getOrder(retailSync);
  // Counts the charges that have a transaction, whereas `transactionId` below looks at the first
  // charge alone. The count is shown from 2 upwards: with two matched charges the row says "2
  // transactions" but still opens the first one's.
  const matchedCount = getMatchedTransactionsCount(retailSync);
  // Undefined when any link of the chain is absent: no order, no charge, or a charge that has not
  // met its transaction.
  const transactionId = getCharge(retailSync)?.transaction?.id;
  // A failed receipt shows no total, as the reading gave nothing to rely on, and gets the hint and
  // the two buttons at the bottom of the card instead.
  const hasFailed = status === RetailSyncStatus.FAILED;

  // Both halves are needed: a completed receipt may lack a transaction to open, and a charge may
  // carry a transaction while the status says something else. This one flag decides where a press
  // leads, whether the unlink menu appears and how much padding the pressable keeps on its right,
  // so the three can't disagree.
  const isMatched = !!transactionId && status === RetailSyncStatus.COMPLETED;

  // A completed receipt whose charge has transaction "transaction-1" pushes that transaction's
  // screen; one still pending, failed or being read shows its own details as a modal, found by the
  // receipt's id.
  function open() {
    if (isMatched) push(TransactionDetailScreenRoute, { transactionId });
    else showModal(MagicImportDetailScreenRoute, { retailSyncId: id });
  }

  return (
    <QelView className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <QelView className="flex-row items-center">
        <QelPressable
          onPress={open}
          className={cn(
            'min-h-20 flex-1 flex-row items-center gap-sm p-default active:bg-background-primary-hover web:hover:bg-background-primary-hover',
            isMatched && 'pr-2xs',
          )}
        >
          <Thumbnail retailSync={retailSync} />
          <QelView className="flex-1">
            <QelText weight="medium" numberOfLines={1}>
              {order?.merchantName || 'Receipt image'}
            </QelText>
            <ReceiptStatus receipt={retailSync} />
            {status === RetailSyncStatus.PENDING_MATCHES && order && isTotalInDoubt(order) && (
              <QelText size="sm" color="warning">
                {RECEIPTS.CHECK_TOTAL}
              </QelText>
            )}
            {order?.isCopy && (
              <QelText size="sm" color="secondary">
                {RECEIPTS.COPY}
              </QelText>
            )}
            {order?.mayHideAnother && (
              <QelText size="sm" color="secondary">
                {RECEIPTS.SECOND}
              </QelText>
            )}
            {matchedCount > 1 && (
              <QelView className="flex-row items-center gap-2xs">
                <Icon name="split" size={14} color={`content.${getStatusLook(status).color}`} />
                <QelText size="sm" color={getStatusLook(status).color}>
                  {matchedCount} transactions
                </QelText>
              </QelView>
            )}
          </QelView>
          {status === RetailSyncStatus.IN_PROGRESS && <QelSpinner size="sm" />}
          {status !== RetailSyncStatus.IN_PROGRESS && !hasFailed && <Total retailSync={retailSync} />}
        </QelPressable>
        {isMatched && <MatchedActions retailSync={retailSync} />}
      </QelView>
      {status === RetailSyncStatus.PENDING_MATCHES && <UnmatchedActions retailSync={retailSync} />}
      {hasFailed && (
        <QelView className="gap-sm px-default pb-default">
          <Banner type="info" icon="info">
            {RECEIPTS.UNREADABLE_HINT}
          </Banner>
          <QelView className="flex-row gap-xs">
            <MagicImportDestructiveButton id={id} name={getName(retailSync)} type="retake" />
            <MagicImportDestructiveButton id={id} name={getName(retailSync)} type="delete" />
          </QelView>
        </QelView>
      )}
    </QelView>
  );
}

/**
 * The caller gives the size in pixels, since a placeholder has no content to take it from.
 */
export function MagicImportListItemSkeleton({ width, height }: { width: number; height: number }) {
  return <Skeleton width={width} height={height} style={{ borderRadius: 12 }} />;
}
