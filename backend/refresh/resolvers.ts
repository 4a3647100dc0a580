import type { Account } from '../accounts/accounts.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type { MutationForceRefreshAccountArgs, QueryForceRefreshOperationArgs } from '../generated/resolvers.ts';
import {
  canBeRefreshed,
  isAnySyncing,
  loadUnfinished,
  readOperation,
  refreshAccount,
  refreshAllAccounts,
  stageOf,
  type AccountRefresh,
} from './refreshes.ts';

const ifErrored = (text: string) => (refresh: AccountRefresh) => (refresh.outcome === 'errored' ? text : null);

export const resolvers = {
  Query: {
    hasAccountsSyncing: (_: unknown, _args: unknown, context: Context) => isAnySyncing(context),
    forceRefreshOperation: (_: unknown, { id }: QueryForceRefreshOperationArgs, context: Context) =>
      readOperation(context, id),
    latestForceRefreshOperation: (_: unknown, _args: unknown, context: Context) => readOperation(context),
  },

  Mutation: {
    async forceRefreshAccount(_: unknown, { input }: MutationForceRefreshAccountArgs, context: Context) {
      await refreshAccount(context, input.accountId);
      return { success: true };
    },
    forceRefreshAllAccounts: async (_: unknown, _args: unknown, context: Context) => ({
      forceRefreshOperationId: await refreshAllAccounts(context),
      success: true,
    }),
  },

  Account: {
    canBeForceRefreshed: canBeRefreshed,
    hasSyncOrRecentRefreshRequest: async ({ id }: Account, _: unknown, context: Context) =>
      (await loadUnfinished(context, id)).length > 0,
  },

  ForceRefreshAccountProgress: {
    state: (refresh: AccountRefresh, _: unknown, { now }: Context) => stageOf(refresh, now()),
    startedAt: (refresh: AccountRefresh, _: unknown, { now }: Context) =>
      stageOf(refresh, now()) === 'waiting' ? null : refresh.startsAt,
    completedAt: ({ outcome, endsAt }: AccountRefresh) => (outcome && outcome !== 'skipped' ? endsAt : null),
    timedOut: () => false,
    errorMessage: ifErrored("Couldn't sign in"),
    errorDetail: ifErrored('Your institution is asking you to sign in again.'),
    errorConnectionStatusCode: ifErrored('SIGN_IN_NEEDED'),
  },
} satisfies Resolvers;
