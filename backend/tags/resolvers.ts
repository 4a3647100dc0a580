import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { toNameKey } from '../frame/search.ts';
import type {
  MutationCreateTransactionTagArgs,
  MutationDeleteTransactionTagArgs,
  MutationSetTransactionTagsArgs,
  MutationUpdateTransactionTagArgs,
  MutationUpdateTransactionTagOrderArgs,
  QueryHouseholdTransactionTagsArgs,
} from '../generated/resolvers.ts';
import { findSelectedIds } from '../transactions/selection.ts';
import { requireTransaction, type Transaction } from '../transactions/transactions.ts';
import { findCommonTagIds, loadTagsOfTransaction, loadTagUseCount, setTags } from './tagging.ts';
import { createTag, deleteTag, listTags, moveTag, updateTag, type Tag } from './tags.ts';

export const resolvers = {
  Query: {
    async householdTransactionTags(
      _: unknown,
      { bulkParams, search, limit }: QueryHouseholdTransactionTagsArgs,
      context: Context,
    ) {
      const common = bulkParams && (await findCommonTagIds(context, await findSelectedIds(context, bulkParams)));
      return (await listTags(context))
        .filter(({ id, name }) => (!common || common.includes(id)) && toNameKey(name).includes(toNameKey(search ?? '')))
        .slice(0, limit ?? undefined);
    },
  },

  Mutation: {
    createTransactionTag: async (_: unknown, { input }: MutationCreateTransactionTagArgs, context: Context) => ({
      tag: await createTag(context, input),
    }),
    updateTransactionTag: async (_: unknown, { input }: MutationUpdateTransactionTagArgs, context: Context) => ({
      tag: await updateTag(context, input),
    }),
    updateTransactionTagOrder: async (_: unknown, args: MutationUpdateTransactionTagOrderArgs, context: Context) => ({
      householdTransactionTags: await moveTag(context, args.tagId, args.order),
    }),
    async deleteTransactionTag(_: unknown, { tagId }: MutationDeleteTransactionTagArgs, context: Context) {
      await deleteTag(context, tagId);
      return {};
    },
    async setTransactionTags(_: unknown, { input }: MutationSetTransactionTagsArgs, context: Context) {
      const transaction = await requireTransaction(context, input.transactionId);
      await setTags(context, [transaction.id], input.tagIds);
      return { transaction };
    },
  },

  Transaction: {
    tags: ({ id }: Transaction, _: unknown, context: Context) => loadTagsOfTransaction(context, id),
  },

  TransactionTag: {
    transactionCount: async ({ id }: Tag, _: unknown, context: Context) => (await loadTagUseCount(context, id)) ?? 0,
  },
} satisfies Resolvers;
