import type { Scope } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { listStandInAccounts } from './standIn/standInAccounts.ts';
import { migrations } from './tables.ts';
import { deliverDueRefreshes, keepUpToDate, updateSoon } from './updates.ts';

declare module '../frame/feature.ts' {
  interface Feature {
    /** Somebody waits for what these connections to real institutions have to tell. */
    onNewsWanted?: (scope: Scope, credentialIds: string[]) => Promise<void>;
  }
}

export const refresh: Feature = {
  name: 'refresh',
  migrations,
  resolvers,
  flags: { 'feat-sync-transparency-mobile': { treatment: 'on' } },
  jobs: [keepUpToDate],
  catchUp: deliverDueRefreshes,
  /** What it has missed comes with an update, for which its member needn't wait. */
  onAccountRestored: updateSoon,
  onAccountUpdated: (scope, _, { deactivatedAt }) => (deactivatedAt === null ? updateSoon(scope) : Promise.resolve()),
  /** Tells who plays which part, before there are accounts that would pass for one. */
  async finishSample(scope) {
    await listStandInAccounts(scope);
  },
};
