import { countBy, maxBy } from 'es-toolkit';
import type { ComponentProps } from 'react';
import type { AddTransactionScreenRoute } from '@/screens/transactions/routes';
import { AMOUNT_UNIT_CREDIT, AMOUNT_UNIT_DEBIT } from '@/screens/transactions/transactionAmounts';
import { isNotNil } from '@common/lib/guards';
import { describeReceipt } from '@common/rules/receipts';
import { getCharge, getOrder, getPicture, type Receipt, type ReceiptItem } from './receiptStatus';

type InitialValues = ComponentProps<typeof AddTransactionScreenRoute>['initialValues'];

function getMostFrequentCategory(items: readonly ReceiptItem[]) {
  const ids = items.map(({ category }) => category?.id).filter(isNotNil);
  const counts = countBy(ids, (id) => id);
  // The first of equals wins.
  return maxBy([...new Set(ids)], (id) => counts[id] ?? 0);
}

/** What the form for a new transaction starts with; nothing for a receipt without contents. */
export function convertRetailSyncToInferredTransaction(receipt: Receipt): InitialValues | undefined {
  const order = getOrder(receipt);
  if (!order?.retailLineItems) return undefined;
  const total = order.grandTotal ?? 0;
  return {
    // Nobody but the bank knows how many dollars that was.
    ...(!order.currency && { amount: Math.abs(total) }),
    amountUnit: total < 0 ? AMOUNT_UNIT_CREDIT : AMOUNT_UNIT_DEBIT,
    categoryId: getMostFrequentCategory(order.retailLineItems),
    // The form's own date stands where none was read.
    ...(order.date && { date: order.date }),
    merchantName: order.merchantName ?? undefined,
    notes: describeReceipt({ ...order, subtotal: order.totalBeforeTax, items: order.retailLineItems }),
    retailTransactionId: getCharge(receipt)?.id,
    retailUserAttachmentId: getPicture(receipt)?.id,
  };
}
