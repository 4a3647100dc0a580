import { findReceiptProblem, UNKNOWN_CURRENCY } from '../../common/rules/receipts.ts';
import { requireCategory } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { getLatestToday } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { changedText, hasChanges, requiredText } from '../frame/input.ts';
import { toCents } from '../frame/money.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { RetailLineItemUpdateInput, UpdateRetailOrderInput } from '../generated/resolvers.ts';
import { rememberItemCategory } from './itemCategories.ts';
import { tryToMatch } from './matching.ts';
import { changeReceipt, hasOrder, loadItems, requireReceipt, type Receipt } from './receipts.ts';

const MAX_ITEMS = 500;
const MAX_QUANTITY = 100_000;

/** An amount arrives as the text of a number; absent or null leaves what is there. */
type Amount = string | null | undefined;

/** A refund stays one: its amounts are entered as if it were a purchase. */
const withSignOf = ({ totalCents }: Receipt, cents: number | undefined) =>
  cents && (totalCents ?? 0) < 0 ? -cents : cents;

const priceOf = (receipt: Receipt, { price }: RetailLineItemUpdateInput) =>
  withSignOf(receipt, typeof price === 'string' ? toCents(Number(price), 'price') : undefined);

/** Refuses a product that no amount could be. */
const multiply = (quantity: number, priceCents: number) => toCents((quantity * priceCents) / 100, 'price');

/** Absent leaves what is there. */
function checked<Value extends string | null | undefined>(scope: Scope, field: string, value: Value) {
  const problem = value === undefined ? undefined : findReceiptProblem(field, value, getLatestToday(scope));
  if (problem) throw new Refusal(problem, { field });
  return value;
}

function centsOf(scope: Scope, field: string, amount: Amount) {
  const given = checked(scope, field, amount ?? undefined);
  return given === undefined ? undefined : toCents(Number(given), field);
}

function quantityOf(quantity: number | null | undefined) {
  if (typeof quantity !== 'number') return undefined;
  if (quantity < 1 || quantity > MAX_QUANTITY) {
    throw new Refusal('Please enter a quantity of 1 or more.', { field: 'quantity' });
  }
  return quantity;
}

async function addItem(scope: Scope, receipt: Receipt, update: RetailLineItemUpdateInput) {
  const { id: receiptId } = receipt;
  const items = await loadItems(scope, receiptId);
  if (items.length >= MAX_ITEMS) throw new Refusal(`A receipt can have at most ${MAX_ITEMS} items.`);
  const priceCents = found(priceOf(receipt, update), 'price');
  const quantity = quantityOf(update.quantity) ?? 1;
  await scope.db
    .insertInto('receiptItem')
    .values({
      id: newId(),
      receiptId,
      position: (items.at(-1)?.position ?? -1) + 1,
      title: requiredText(update.title, 'title'),
      quantity,
      priceCents,
      totalCents: multiply(quantity, priceCents),
      categoryId: update.categoryId ? (await requireCategory(scope, update.categoryId, 'categoryId')).id : null,
    })
    .execute();
}

/** Changes or removes an item; without an id it is one that wasn't read. */
async function correctItem(scope: Scope, receipt: Receipt, update: RetailLineItemUpdateInput) {
  if (!update.retailLineItemId) return addItem(scope, receipt, update);
  const item = found(
    (await loadItems(scope, receipt.id)).find(({ id }) => id === update.retailLineItemId),
    'item',
  );
  if (update.delete) return void (await scope.db.deleteFrom('receiptItem').where('id', '=', item.id).execute());

  const { categoryId } = update;
  const title = changedText(update.title, 'title');
  const quantity = quantityOf(update.quantity);
  const priceCents = priceOf(receipt, update);
  const isRepriced = quantity !== undefined || priceCents !== undefined;
  const changes = {
    title,
    quantity,
    priceCents,
    totalCents: isRepriced ? multiply(quantity ?? item.quantity, priceCents ?? item.priceCents) : undefined,
    categoryId: categoryId ? (await requireCategory(scope, categoryId, 'categoryId')).id : categoryId,
  };
  if (hasChanges(changes)) await scope.db.updateTable('receiptItem').set(changes).where('id', '=', item.id).execute();
  if (categoryId) await rememberItemCategory(scope, title ?? item.title, categoryId);
}

/** Corrects what was read. A transaction that the receipt belongs to stays as it is. */
export async function correctReceipt(scope: Scope, input: UpdateRetailOrderInput) {
  const receipt = await requireReceipt(scope, input.retailOrderId);
  if (!hasOrder(receipt)) throw new Refusal("This receipt hasn't been read.");
  // The charge of a receipt has its date and total, whichever of the two an input names.
  const charge = input.transactionUpdates?.[0];
  if (input.transactionUpdates?.some(({ retailTransactionId }) => retailTransactionId !== receipt.id)) {
    throw new Refusal('This charge could not be found.');
  }
  const corrected = await changeReceipt(scope, receipt.id, {
    merchantName: checked(scope, 'merchantName', input.merchantName)?.trim(),
    date: checked(scope, 'date', input.date ?? charge?.date ?? undefined),
    currency: input.isInDollars ? null : input.isInDollars === false ? UNKNOWN_CURRENCY : undefined,
    totalCents: withSignOf(receipt, centsOf(scope, 'grandTotal', input.grandTotal ?? charge?.total)),
    isTotalGuessed: input.grandTotal ? false : undefined,
    subtotalCents: withSignOf(receipt, centsOf(scope, 'totalBeforeTax', input.totalBeforeTax)),
    taxCents: withSignOf(receipt, centsOf(scope, 'tax', input.tax)),
    tipCents: withSignOf(receipt, centsOf(scope, 'tip', input.tip)),
  });
  for (const update of input.lineItemUpdates ?? []) await correctItem(scope, receipt, update);

  const isOther = (['merchantName', 'date', 'totalCents', 'currency'] as const).some(
    (key) => corrected[key] !== receipt[key],
  );
  return isOther ? tryToMatch(scope, corrected) : corrected;
}
