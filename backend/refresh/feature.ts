import type { Feature } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { deliverDueRefreshes } from './standInProvider.ts';
import { migrations } from './tables.ts';

export const refresh: Feature = {
  name: 'refresh',
  migrations,
  resolvers,
  flags: { 'feat-sync-transparency-mobile': { treatment: 'on' } },
  catchUp: deliverDueRefreshes,
};
