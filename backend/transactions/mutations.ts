import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type {
  MutationAddTransactionAttachmentArgs,
  MutationBulkDeleteTransactionsArgs,
  MutationBulkUpdateTransactionsArgs,
  MutationCreateTransactionArgs,
  MutationDeleteTransactionArgs,
  MutationDeleteTransactionAttachmentArgs,
  MutationGetTransactionAttachmentUploadInfoArgs,
  MutationSetTransactionTagsArgs,
  MutationUpdateTransactionArgs,
  MutationUpdateTransactionSplitArgs,
} from '../generated/resolvers.ts';
import { ATTACHMENTS_FOLDER, signUpload } from '../images/images.ts';
import { addAttachment, deleteAttachment, requireRoomForAttachment } from './attachments.ts';
import { bulkDelete, bulkUpdate } from './bulk.ts';
import { createTransaction, deleteTransactions, updateTransaction } from './edits.ts';
import { splitTransaction } from './splits.ts';
import { setTags } from './tagging.ts';
import { requireTransaction } from './transactions.ts';

export const mutations = {
  createTransaction: async (_: unknown, { input }: MutationCreateTransactionArgs, context: Context) => ({
    transaction: await createTransaction(context, input),
  }),
  updateTransaction: async (_: unknown, { input }: MutationUpdateTransactionArgs, context: Context) => ({
    transaction: await updateTransaction(context, input),
  }),
  updateTransactionSplit: async (_: unknown, { input }: MutationUpdateTransactionSplitArgs, context: Context) => ({
    transaction: await splitTransaction(context, input),
  }),
  async deleteTransaction(_: unknown, { input }: MutationDeleteTransactionArgs, context: Context) {
    await requireTransaction(context, input.id);
    await deleteTransactions(context, [input.id]);
    return { deleted: true };
  },

  bulkUpdateTransactions: async (_: unknown, args: MutationBulkUpdateTransactionsArgs, context: Context) => ({
    success: true,
    affectedCount: await bulkUpdate(context, { ...args, isAllSelected: args.allSelected }, args.updates),
  }),
  bulkDeleteTransactions: async (_: unknown, { input }: MutationBulkDeleteTransactionsArgs, context: Context) => ({
    success: true,
    affectedCount: await bulkDelete(context, input ?? {}),
  }),

  async setTransactionTags(_: unknown, { input }: MutationSetTransactionTagsArgs, context: Context) {
    const transaction = await requireTransaction(context, input.transactionId);
    await setTags(context, [transaction.id], input.tagIds, input.previousTagIds);
    return { transaction };
  },

  async getTransactionAttachmentUploadInfo(
    _: unknown,
    { transactionId }: MutationGetTransactionAttachmentUploadInfoArgs,
    context: Context,
  ) {
    await requireRoomForAttachment(context, transactionId);
    return { info: await signUpload(context, ATTACHMENTS_FOLDER) };
  },
  addTransactionAttachment: async (_: unknown, { input }: MutationAddTransactionAttachmentArgs, context: Context) => ({
    attachment: await addAttachment(context, input),
  }),
  async deleteTransactionAttachment(_: unknown, { id }: MutationDeleteTransactionAttachmentArgs, context: Context) {
    await deleteAttachment(context, id);
    return { deleted: true };
  },
} satisfies Resolvers['Mutation'];
