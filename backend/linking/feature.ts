import type { Feature } from '../frame/feature.ts';
import { requireNoSuccessor } from './linkAccounts.ts';
import { resolvers } from './resolvers.ts';
import { slowFields } from './slowFields.ts';
import { authorizationRoutes } from './standInBank/authorization.ts';
import { pageRoutes } from './standInBank/routes.ts';
import { migrations } from './tables.ts';

/** Connects institutions. Where the server reaches no real one, pages of its own stand in for the data providers. */
export const linking: Feature = {
  name: 'linking',
  migrations,
  sharedTables: ['coinbaseGrant'],
  resolvers,
  slowFields,
  routes: [...authorizationRoutes, ...pageRoutes],
  onAccountRestored: requireNoSuccessor,
};
