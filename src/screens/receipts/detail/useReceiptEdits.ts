/*
 * Builds the input for each kind of correction and sends them all through `save`, which sets
 * `savingKey`, runs the mutation, alerts on an error and clears the key again. Fields of the order
 * are validated first; line items and the currency flag go out as they are. Callers get true,
 * false or undefined and decide from that whether to move on.
 */
import { noop } from 'es-toolkit';
import { useState } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { getErrorMessage, isOutcomeUnknown } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import { showAlert } from '@/platform/alert';
import type { RetailLineItemUpdateInput, UpdateRetailOrderInput } from '@common/generated/graphql';
import { UPDATE_RETAIL_ORDER_MUTATION } from '../documents';
import type { ReceiptItem, ReceiptOrder } from '../receiptStatus';
import { validateField, type OrderField } from './validateField';

/**
 * Differs from the bare item id, under which a deletion runs, so the two kinds of save can be told
 * apart.
 */
export const getCategoryKey = (itemId: string) => `lineItem.${itemId}.categoryId`;

/** Saves the corrections of a receipt, one at a time, and tells of failures. `savingKey` names the value on its way. */
export function useReceiptEdits(order: Pick<ReceiptOrder, 'id' | 'retailTransactions'> | undefined) {
  const updateRetailOrder = useWrite(UPDATE_RETAIL_ORDER_MUTATION, { orderKey: `receipt-${order?.id}` });
  const [savingKey, setSavingKey] = useState<string>();

  /** Resolves to whether it was saved, and to nothing if nobody knows. */
  async function save(key: string, changes: UpdateRetailOrderInput, isAddition = false) {
    if (!order) return false;
    setSavingKey(key);
    try {
      await updateRetailOrder({ input: { retailOrderId: order.id, ...changes } }, { isAddition });
      return true;
    } catch (error) {
      alertFailedWrite(error, {
        title: 'Save Failed',
        text: getErrorMessage(error) ?? 'An error occurred while saving',
      });
      // After a lost answer the change may or may not have been stored, so this is kept apart from
      // a plain false.
      return isOutcomeUnknown(error) ? undefined : false;
    } finally {
      setSavingKey(undefined);
    }
  }

  async function saveField(field: OrderField, value: string | number) {
    const problem = validateField(field, value);
    // A refused value never reaches the server, and the caller sees the same false as for a failed
    // write.
    if (problem) {
      showAlert('Validation Error', problem);
      return false;
    }

    const change = { [field]: String(value) };
    const charge = order?.retailTransactions?.[0];
    // Just the date and the total exist on the charge too. Other fields, or a receipt without a
    // charge, change the order alone.
    if (!charge || (field !== 'date' && field !== 'grandTotal')) return save(field, change);

    // The charge is what transactions are compared with.
    const chargeChange = field === 'date' ? { date: String(value) } : { total: String(value) };
    // Order and first charge change in one mutation: a new total of 12.5 sends "12.5" as
    // `grandTotal` and as the charge's `total`.
    return save(field, { ...change, transactionUpdates: [{ retailTransactionId: charge.id, ...chargeChange }] });
  }

  // A change without an item id creates an item, so it is flagged as an addition.
  const saveItem = (key: string, changes: RetailLineItemUpdateInput) =>
    save(key, { lineItemUpdates: [changes] }, !changes.retailLineItemId);

  const saveCurrency = (isInDollars: boolean) => save('currency', { isInDollars });

  const confirmItemDeletion = ({ id, title }: ReceiptItem, onDeleted: () => void = noop) =>
    showAlert('Delete Item', `Remove "${title || 'this item'}" from receipt?`, [
      { text: 'Cancel', style: 'cancel' },
      {
        text: 'Delete',
        style: 'destructive',
        // `onDeleted` runs on a confirmed deletion, not after a failure or an unknown outcome.
        onPress: () =>
          void saveItem(id, { retailLineItemId: id, delete: true }).then((isDeleted) => isDeleted && onDeleted()),
      },
    ]);

  return { savingKey, saveField, saveItem, saveCurrency, confirmItemDeletion };
}
