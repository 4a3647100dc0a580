import { sumBy } from 'es-toolkit';
import { MAX_NOTES_LENGTH } from '../../common/rules/limits.ts';
import { describeReceipt } from '../../common/rules/receipts.ts';
import { shareOut } from '../../common/rules/splits.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents } from '../frame/money.ts';
import { loadCategory } from '../categories/categories.ts';
import { splitAll } from '../rules/splitting.ts';
import { chooseCategory } from '../transactions/chosenCategories.ts';
import type { Transaction } from '../transactions/transactions.ts';
import { changeTransactions } from '../transactions/writes.ts';
import { loadItems, type Receipt } from './receipts.ts';
import { readSettings } from './vendorSettings.ts';

type Item = Awaited<ReturnType<typeof loadItems>>[number];

async function addNotes(scope: Scope, receipt: Receipt, items: Item[], { id, notes }: Transaction) {
  const text = describeReceipt({
    currency: receipt.currency,
    subtotal: fromCents(receipt.subtotalCents),
    tax: fromCents(receipt.taxCents),
    tip: fromCents(receipt.tipCents),
    items: items.map(({ priceCents, ...item }) => ({ ...item, price: fromCents(priceCents) })),
  });
  if (!text || notes?.includes(text)) return;
  const all = notes ? `${notes}\n\n${text}` : text;
  if (all.length <= MAX_NOTES_LENGTH) await changeTransactions(scope, [id], { notes: all });
}

/** Whether the items are all that was bought: a receipt's subtotal stands before or after its discounts. */
function isComplete(receipt: Receipt, sum: number) {
  const { subtotalCents, discountCents, taxCents, tipCents, feesCents, giftCardCents, totalCents } = receipt;
  const discounted = sum - (discountCents ?? 0);
  const extras = (taxCents ?? 0) + (tipCents ?? 0) + (feesCents ?? 0) - (giftCardCents ?? 0);
  return subtotalCents === null ? discounted + extras === totalCents : [sum, discounted].includes(subtotalCents);
}

/** What each category has of the items. Those without one stay in the transaction's own. */
async function sumByCategory(scope: Scope, items: Item[], ownCategoryId: string) {
  const sums = new Map<string, number>();
  for (const { categoryId, totalCents } of items) {
    const category = await loadCategory(scope, categoryId);
    const id = category && !category.isDisabled ? category.id : ownCategoryId;
    sums.set(id, (sums.get(id) ?? 0) + totalCents);
  }
  return [...sums].filter(([, cents]) => cents !== 0);
}

/**
 * Splits a transaction by what the items are, with tax, tip and discounts spread over the parts. One category needs no
 * split. Gives whether it was done.
 */
async function categorize(scope: Scope, receipt: Receipt, items: Item[], transaction: Transaction) {
  const { id, cents, hasSplits, categoryId: ownCategoryId } = transaction;
  const sum = sumBy(items, ({ totalCents }) => totalCents);
  const parts = await sumByCategory(scope, items, ownCategoryId);
  if (hasSplits || parts.length === 0 || !isComplete(receipt, sum) || parts.some(([, part]) => part / sum < 0))
    return false;
  const [[categoryId] = [ownCategoryId]] = parts;
  if (parts.length === 1) {
    await changeTransactions(scope, [id], await chooseCategory(scope, categoryId));
    return true;
  }
  const shares = shareOut(
    cents,
    parts.map(([, part]) => part / sum),
  );
  const splitsInfo = parts.map(([partCategoryId], index) => ({
    categoryId: partCategoryId,
    amount: fromCents(shares[index] ?? 0),
  }));
  await splitAll(scope, [id], { amountType: 'absolute', splitsInfo }, 'byHand');
  return true;
}

/** Lets a matched transaction tell what was bought, as far as the household wants that. */
export async function updateByReceipt(scope: Scope, receipt: Receipt, transaction: Transaction) {
  const { splitsTransactions, addsNotes } = await readSettings(scope);
  const items = await loadItems(scope, receipt.id);
  if (addsNotes) await addNotes(scope, receipt, items, transaction);
  return { isSplitSkipped: splitsTransactions && !(await categorize(scope, receipt, items, transaction)) };
}
