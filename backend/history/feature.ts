import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import type {
  MutationDeleteSyncedSnapshotsArgs,
  MutationDeleteTransactionsArgs,
  QueryOldestDeletableTransactionDateArgs,
  QueryPreviewDeleteSyncedSnapshotsArgs,
  QueryPreviewDeleteTransactionsArgs,
} from '../generated/resolvers.ts';
import { countOldSnapshots, deleteOldSnapshots, findOldestSnapshotDay } from './oldSnapshots.ts';
import { countOldTransactions, deleteOldTransactions, findOldestDay } from './oldTransactions.ts';

/** Lets a household delete what it had before a day, without touching what it has now. */
export const history: Feature = {
  name: 'history',
  resolvers: {
    Query: {
      oldestDeletableTransactionDate: (_: unknown, kinds: QueryOldestDeletableTransactionDateArgs, context: Context) =>
        findOldestDay(context, kinds),
      previewDeleteTransactions: async (
        _: unknown,
        selection: QueryPreviewDeleteTransactionsArgs,
        context: Context,
      ) => ({ totalCount: await countOldTransactions(context, selection) }),
      oldestDeletableSyncedSnapshotDate: (_: unknown, _args: unknown, context: Context) =>
        findOldestSnapshotDay(context),
      previewDeleteSyncedSnapshots: (
        _: unknown,
        { beforeDate }: QueryPreviewDeleteSyncedSnapshotsArgs,
        context: Context,
      ) => countOldSnapshots(context, beforeDate),
    },
    Mutation: {
      async deleteTransactions(_: unknown, { input }: MutationDeleteTransactionsArgs, context: Context) {
        await deleteOldTransactions(context, input);
        return { success: true };
      },
      async deleteSyncedSnapshots(_: unknown, { input }: MutationDeleteSyncedSnapshotsArgs, context: Context) {
        await deleteOldSnapshots(context, input);
        return { success: true };
      },
    },
  },
};
