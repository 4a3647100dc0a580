/*
 * Answers the GraphQL queries and mutations about receipts by handing each to a function of this
 * folder, and shapes the rows that come back. A single receipt row stands in for a sync, its
 * order, its one charge and its attachment: each of these types gets the same row as its parent
 * and picks its own columns from it. Amounts are kept in cents and pass through `fromCents` on
 * their way out. Rules such as when a receipt may be started or an address verified are kept by
 * the functions called, not here.
 */
import { loadCategory } from '../categories/categories.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { related } from '../frame/loaders.ts';
import { fromCents } from '../frame/money.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MutationCreateBulkRetailSyncArgs,
  MutationCreateRetailSyncArgs,
  MutationCreateTrustedReceiptSenderArgs,
  MutationMatchRetailTransactionArgs,
  MutationUnmatchRetailTransactionArgs,
  MutationUpdateRetailOrderArgs,
  MutationUpdateRetailVendorSettingsArgs,
  MutationVerifyTrustedReceiptSenderArgs,
  QueryRetailSyncsWithTotalArgs,
} from '../generated/resolvers.ts';
import { imageUrl } from '../images/images.ts';
import { loadTransaction } from '../transactions/transactions.ts';
import { correctReceipt } from './corrections.ts';
import { completeReceipt, matchReceipt, unmatchReceipt } from './matches.ts';
import { loadPictureFacts } from './pictures.ts';
import {
  createReceipts,
  deleteReceipt,
  hasOrder,
  listReceipts,
  loadIsCopy,
  loadItems,
  loadReceipt,
  requireReceipt,
  type Receipt,
} from './receipts.ts';
import { startReceipt } from './scanning.ts';
import { addSender, deleteSender, listSenders, resendCode, verifySender } from './senders.ts';
import { toVendorSettings, updateVendorSettings } from './vendorSettings.ts';

type Item = Row<'receiptItem'>;
type Sender = Row<'trustedSender'>;

interface ById {
  id: string;
}

/**
 * Shared by fields of the schema that have no counterpart in the rows, so that they answer null.
 */
const nothing = () => null;
/**
 * Gives the receipt itself as its only order, or an empty list. The list and its count both come
 * from here, so they can't disagree.
 */
const ordersOf = (receipt: Receipt) => (hasOrder(receipt) ? [receipt] : []);

export const resolvers = {
  Query: {
    receivesForwardedReceipts: (_: unknown, _args: unknown, { services }: Context) =>
      services.settings.receivesReceipts,
    receiptForwardingAddress: (_: unknown, _args: unknown, { services }: Context) => services.settings.receiptAddress,
    retailExtensionSettings: async (_: unknown, _args: unknown, context: Context) => {
      // One settings record plays two parts: its id and times fill the outer object, and the whole
      // of it is the single vendor entry within.
      const settings = await toVendorSettings(context);
      const { id, createdAt, updatedAt } = settings;
      return { id, createdAt, updatedAt, retailVendorSettings: [settings] };
    },
    retailSync: (_: unknown, { id }: ById, context: Context) => loadReceipt(context, id),
    retailSyncsWithTotal: (_: unknown, args: QueryRetailSyncsWithTotalArgs, context: Context) =>
      listReceipts(context, args),
    // Lists addresses that are still unverified too, oldest first.
    trustedReceiptSenders: (_: unknown, _args: unknown, context: Context) => listSenders(context),
    // That is for shops' orders, which this server doesn't import.
    userHasConfiguredRetailSyncExtension: () => false,
  },

  Mutation: {
    // `createReceipts` makes a list even for one, hence the count of 1 and the first element. A
    // null vendor is turned into undefined, as if it had been left out.
    createRetailSync: async (_: unknown, { input }: MutationCreateRetailSyncArgs, context: Context) => ({
      retailSync: (await createReceipts(context, 1, input.vendor ?? undefined))[0],
    }),
    createBulkRetailSync: async (_: unknown, { input }: MutationCreateBulkRetailSyncArgs, context: Context) => ({
      retailSyncs: await createReceipts(context, input.count),
    }),
    // Returns as soon as the reading is queued, so the receipt comes back as `in_progress`,
    // without its items. One that has been started before comes back unchanged.
    startRetailSync: async (_: unknown, { id }: ById, context: Context) => ({
      retailSync: await startReceipt(context, id),
    }),
    async deleteUnmatchedRetailSync(_: unknown, { id }: ById, context: Context) {
      await deleteReceipt(context, id);
      return { success: true };
    },
    // `completeReceipt` takes a row rather than an id, so the receipt is looked up first. Matching
    // and unmatching below do the same, while `startReceipt` does its own lookup.
    completeRetailSync: async (_: unknown, { id }: ById, context: Context) => ({
      retailSync: await completeReceipt(context, await requireReceipt(context, id)),
    }),

    // `retailTransactionId` is the id of a receipt, since the charge is the receipt's own row;
    // `transactionId` is the household's transaction that it gets tied to.
    matchRetailTransaction: async (
      _: unknown,
      { retailTransactionId, transactionId }: MutationMatchRetailTransactionArgs,
      context: Context,
    ) => ({
      retailSync: await matchReceipt(context, await requireReceipt(context, retailTransactionId), transactionId),
    }),
    unmatchRetailTransaction: async (
      _: unknown,
      { retailTransactionId }: MutationUnmatchRetailTransactionArgs,
      context: Context,
    ) => ({ retailSync: await unmatchReceipt(context, await requireReceipt(context, retailTransactionId)) }),
    updateRetailOrder: async (_: unknown, { input }: MutationUpdateRetailOrderArgs, context: Context) => ({
      retailSync: await correctReceipt(context, input),
    }),
    updateRetailVendorSettings: async (
      _: unknown,
      { input }: MutationUpdateRetailVendorSettingsArgs,
      context: Context,
    ) => ({ retailVendorSettings: await updateVendorSettings(context, input) }),

    // The sender comes back unverified, and a code is on its way to the address by then.
    createTrustedReceiptSender: async (
      _: unknown,
      { email }: MutationCreateTrustedReceiptSenderArgs,
      context: Context,
    ) => ({ trustedReceiptSender: await addSender(context, email) }),
    async verifyTrustedReceiptSender(
      _: unknown,
      { trustedReceiptSenderId, code }: MutationVerifyTrustedReceiptSenderArgs,
      context: Context,
    ) {
      const trustedReceiptSender = await verifySender(context, trustedReceiptSenderId, code);
      // An address that was verified before also ends here, whatever the code.
      if (trustedReceiptSender) return { trustedReceiptSender };
      // A wrong code is answered as data. Throwing here would take back the try that `checkCode`
      // has just counted, and codes could be guessed without limit. An address that serves another
      // household does throw, within `verifySender`.
      const errors = { message: 'This code is incorrect or has expired.', code: null, fieldErrors: null };
      return { trustedReceiptSender: null, errors };
    },
    async resendTrustedReceiptSenderVerification(
      _: unknown,
      { trustedReceiptSenderId }: { trustedReceiptSenderId: string },
      context: Context,
    ) {
      // Refuses an address that is verified already, so success means that a new code was sent.
      await resendCode(context, trustedReceiptSenderId);
      return { success: true };
    },
    async deleteTrustedReceiptSender(_: unknown, { id }: ById, context: Context) {
      await deleteSender(context, id);
      return { success: true };
    },
  },

  RetailSync: {
    isBackfill: () => false,
    orders: ordersOf,
    ordersFoundCount: (receipt: Receipt) => ordersOf(receipt).length,
    // A receipt has one `transactionId` at most, so the count is 0 or 1.
    transactionsMatchedCount: ({ transactionId }: Receipt) => (transactionId ? 1 : 0),
    // A receipt that came as the text of a mail may have no picture, and then has no attachment.
    attachments: (receipt: Receipt) => (receipt.pictureId ? [receipt] : []),
    stages: () => [],
  },

  // What a receipt doesn't tell apart stays empty.
  RetailOrder: {
    vendorOrderId: nothing,
    displayStatus: nothing,
    inStorePurchase: nothing,
    totalForProducts: nothing,
    shipping: nothing,
    deliveryFee: nothing,
    rewardsAmount: nothing,
    additionalCharges: ({ feesCents }: Receipt) => fromCents(feesCents),
    // Stored as a positive number but shown as a reduction: 500 goes to `fromCents` as -500. The
    // check in front keeps null as null, where negating it would make a zero of an unknown
    // discount.
    adjustmentsAmount: ({ discountCents }: Receipt) => discountCents && fromCents(-discountCents),
    giftCardAmount: ({ giftCardCents }: Receipt) => fromCents(giftCardCents),
    totalBeforeTax: ({ subtotalCents }: Receipt) => fromCents(subtotalCents),
    tax: ({ taxCents }: Receipt) => fromCents(taxCents),
    tip: ({ tipCents }: Receipt) => fromCents(tipCents),
    grandTotal: ({ totalCents }: Receipt) => fromCents(totalCents),
    isCopy: async ({ id }: Receipt, _: unknown, context: Context) => (await loadIsCopy(context, id)) ?? false,
    // Null without a picture, otherwise the row itself, from which `RetailUserAttachment` takes
    // its fields.
    attachment: (receipt: Receipt) => receipt.pictureId && receipt,
    retailLineItems: ({ id }: Receipt, _: unknown, context: Context) => loadItems(context, id),
    // A receipt has exactly one charge, so the row is passed on once more.
    retailTransactions: (receipt: Receipt) => [receipt],
  },

  RetailLineItem: {
    category: related('categoryId', loadCategory),
    // For one piece, whereas `total` covers the quantity: three postcards at 150 cents have a
    // price of 150 and a total of 450.
    price: ({ priceCents }: Item) => fromCents(priceCents),
    total: ({ totalCents }: Item) => fromCents(totalCents),
    // With a single charge for each receipt, no item can be left without one.
    isAssociatedToRetailTransaction: () => true,
    refunded: nothing,
    shipped: nothing,
  },

  RetailTransaction: {
    // The same column as the order's `grandTotal`, because the one charge pays for the whole
    // order.
    total: ({ totalCents }: Receipt) => fromCents(totalCents),
    transactionType: () => 'payment' as const,
    transaction: related('transactionId', loadTransaction),
    transactionUpdateSkipped: ({ isSplitSkipped }: Receipt) => isSplitSkipped,
    // The same items as the order's `retailLineItems`, for the same reason.
    lineItems: ({ id }: Receipt, _: unknown, context: Context) => loadItems(context, id),
    payloadVersion: nothing,
  },

  RetailUserAttachment: {
    storageId: ({ pictureId }: Receipt) => pictureId,
    // Null when no facts are found for the picture; `sizeBytes` does likewise.
    extension: async ({ pictureId }: Receipt, _: unknown, context: Context) =>
      (await loadPictureFacts(context, pictureId))?.extension ?? null,
    sizeBytes: async ({ pictureId }: Receipt, _: unknown, context: Context) =>
      (await loadPictureFacts(context, pictureId))?.sizeBytes ?? null,
    originalAssetUrl: ({ pictureId }: Receipt, _: unknown, context: Context) => imageUrl(context, pictureId),
    // The thumbnail is an image of its own with its own id, not a variant of the original's
    // address.
    thumbnailUrl: ({ thumbnailId }: Receipt, _: unknown, context: Context) => imageUrl(context, thumbnailId),
  },

  TrustedReceiptSenderType: {
    // Both flags rest on the same time. Mail from an address counts for a household only once that
    // is set, so verified and active can't differ.
    isVerified: ({ verifiedAt }: Sender) => verifiedAt !== null,
    isActive: ({ verifiedAt }: Sender) => verifiedAt !== null,
  },
} satisfies Resolvers;
