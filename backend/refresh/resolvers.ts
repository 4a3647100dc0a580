/*
 * Connects the GraphQL schema to the refresh functions. Queries and mutations pass their context
 * on as the scope, while the progress fields are derived from a stored `accountRefresh` row at the
 * moment they are read. The three error fields share `ifErrored`, so they agree on why a refresh
 * failed.
 */
import { CONNECTION_LOST } from '../accounts/connectionStatus.ts';
import { loadAccount, type Account } from '../accounts/accounts.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type { MutationForceRefreshAccountArgs, QueryForceRefreshOperationArgs } from '../generated/resolvers.ts';
import { isConnected, loadCredential } from '../institutions/institutions.ts';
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

/** Reads why a refresh has failed: its connection needs its member, or its institution didn't answer. */
const ifErrored =
  (ifLost: string, ifSilent: string | null) =>
  async ({ outcome, accountId }: AccountRefresh, _: unknown, context: Context) => {
    if (outcome !== 'errored') return null;
    // The reason isn't stored with the refresh but read from the connection as it is now, so the
    // answer can change once a member reconnects. A missing credential counts as lost.
    const account = await loadAccount(context, accountId);
    const credential = await loadCredential(context, account?.credentialId);
    return credential && isConnected(credential) ? ifSilent : ifLost;
  };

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
    canBeForceRefreshed: (account: Account, _: unknown, context: Context) => canBeRefreshed(context, account),
    // Goes through the list loader rather than a query of its own, as this field may be read for
    // many accounts at once.
    hasSyncOrRecentRefreshRequest: async ({ id }: Account, _: unknown, context: Context) =>
      (await loadUnfinished(context, id)).length > 0,
  },

  ForceRefreshAccountProgress: {
    state: (refresh: AccountRefresh, _: unknown, { now }: Context) => stageOf(refresh, now()),
    // `startsAt` is planned ahead, so it is held back until that time has come.
    startedAt: (refresh: AccountRefresh, _: unknown, { now }: Context) =>
      stageOf(refresh, now()) === 'waiting' ? null : refresh.startsAt,
    // `endsAt` is filled in from the beginning as an estimate, so it is given only once there is
    // an outcome. A skipped account never ran and has no completion time.
    completedAt: ({ outcome, endsAt }: AccountRefresh) => (outcome && outcome !== 'skipped' ? endsAt : null),
    timedOut: () => false,
    errorMessage: ifErrored('Connection lost', 'No answer'),
    errorDetail: ifErrored(
      'Open this account to reconnect it.',
      "Its institution didn't answer in time. It is asked again later.",
    ),
    errorConnectionStatusCode: ifErrored(CONNECTION_LOST.connectionStatusCode, null),
  },
} satisfies Resolvers;
