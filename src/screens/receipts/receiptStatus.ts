/*
 * Turns a raw synced receipt into what the screens show: its order, charge and picture, its status
 * in words, its icon and colour, and whether its total can be relied on. The readers accept a
 * missing receipt and pass undefined or an empty list along, so callers need no checks of their
 * own.
 */
import { sumBy } from 'es-toolkit';
import { DateTime } from 'luxon';
import type { IconName } from '@/components/kit/media/Icon';
import { RetailSyncStatus, type RetailSyncFieldsFragment } from '@common/generated/graphql';
import { RECEIPT_STATUS } from '@common/copy/receipts';
import { parseISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { findOtherTotal } from '@common/rules/receipts';

export type Receipt = RetailSyncFieldsFragment;
export type ReceiptOrder = NonNullable<Receipt['orders']>[number];
export type ReceiptItem = NonNullable<ReceiptOrder['retailLineItems']>[number];

/** Banks bring most purchases within this time. */
const HOURS_TO_WAIT = 72;

/** A receipt has one order, with one charge, and one picture. */
export const getOrder = (receipt: Maybe<Receipt>) => receipt?.orders?.[0];
export const getCharge = (receipt: Maybe<Receipt>) => getOrder(receipt)?.retailTransactions?.[0];
export const getPicture = (receipt: Maybe<Receipt>) => receipt?.attachments?.[0];

/** What the amounts of a receipt add up to, where that isn't its total: one of them was misread, or missed. */
export const findSumInDoubt = (order: ReceiptOrder) =>
  findOtherTotal({
    goods: sumBy(order.retailLineItems ?? [], ({ total }) => total ?? 0),
    subtotal: order.totalBeforeTax,
    tax: order.tax,
    tip: order.tip,
    fees: order.additionalCharges,
    discount: -(order.adjustmentsAmount ?? 0),
    giftCard: order.giftCardAmount,
    total: order.grandTotal,
  });

/** Whether somebody should look at the total before it is used. */
export const isTotalInDoubt = (order: ReceiptOrder) => !!order.isTotalGuessed || findSumInDoubt(order) !== undefined;

const getCharges = (receipt: Maybe<Receipt>) => getOrder(receipt)?.retailTransactions ?? [];

/**
 * Charges still without a transaction are left out: two charges of which one is matched give 1.
 */
export const getMatchedTransactionsCount = (receipt: Maybe<Receipt>) =>
  getCharges(receipt).filter(({ transaction }) => transaction?.id).length;

/**
 * True for an age under 72 hours: 71.5 still waits, exactly 72 does not. The absolute value lets a
 * timestamp slightly ahead of the device's clock count as recent, and a receipt without a date
 * isn't waiting.
 */
function isWaiting(createdAt: Maybe<string>) {
  const age = createdAt && Math.abs(DateTime.now().diff(parseISODate(createdAt)).as('hours'));
  return typeof age === 'number' && age < HOURS_TO_WAIT;
}

export function getStatusText(receipt: Maybe<Receipt>): string {
  // A missing receipt has no status and ends in the default branch, where it gets the unknown
  // text.
  switch (receipt?.status) {
    case RetailSyncStatus.IN_PROGRESS:
      return RECEIPT_STATUS.SCANNING;
    case RetailSyncStatus.FAILED:
      return RECEIPT_STATUS.FAILED;
    case RetailSyncStatus.COMPLETED:
      // One manually made transaction among the charges is enough for the receipt to count as
      // created rather than matched.
      return getCharges(receipt).some(({ transaction }) => transaction?.isManual)
        ? RECEIPT_STATUS.CREATED
        : RECEIPT_STATUS.MATCHED;
    case RetailSyncStatus.PENDING:
      return RECEIPT_STATUS.PENDING;
    case RetailSyncStatus.PENDING_MATCHES:
      // Banks tell other currencies in dollars, so nothing will be found to match.
      return isWaiting(receipt.createdAt) && !getOrder(receipt)?.currency
        ? RECEIPT_STATUS.WAITING
        : RECEIPT_STATUS.UNMATCHED;
    default:
      // Reached by a status without a case above; the order's own `displayStatus` is preferred to
      // the unknown text.
      return getOrder(receipt)?.displayStatus ?? RECEIPT_STATUS.UNKNOWN;
  }
}

type Look = { icon?: IconName; color: 'purple' | 'danger' | 'success' | 'secondary' };

/**
 * Partial on purpose of the lookup below: PENDING_MATCHES has no entry, so it gets the secondary
 * colour and no icon, as does a missing status.
 */
const LOOKS: Partial<Record<string, Look>> = {
  [RetailSyncStatus.IN_PROGRESS]: { icon: 'scan-receipt', color: 'purple' },
  [RetailSyncStatus.FAILED]: { icon: 'alert-triangle', color: 'danger' },
  [RetailSyncStatus.COMPLETED]: { icon: 'check-circle', color: 'success' },
  [RetailSyncStatus.PENDING]: { icon: 'clock', color: 'secondary' },
};

export const getStatusLook = (status: Maybe<RetailSyncStatus>): Look => LOOKS[status ?? ''] ?? { color: 'secondary' };
