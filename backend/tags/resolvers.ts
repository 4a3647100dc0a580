import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type {
  MutationCreateTransactionTagArgs,
  MutationDeleteTransactionTagArgs,
  MutationUpdateTransactionTagArgs,
  MutationUpdateTransactionTagOrderArgs,
} from '../generated/resolvers.ts';
import { createTag, deleteTag, moveTag, updateTag } from './tags.ts';

export const resolvers = {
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
  },
} satisfies Resolvers;
