import type { Visit } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { json, publicRoute } from '../frame/rest.ts';
import { requireNoSuccessor } from './linkAccounts.ts';
import { goOnElsewhere, leaveToDouble, takeBackLogins } from './logins.ts';
import { resolvers } from './resolvers.ts';
import { slowFields } from './slowFields.ts';
import { authorizationRoutes } from './standInBank/authorization.ts';
import { pageRoutes } from './standInBank/routes.ts';
import { migrations } from './tables.ts';

/** Tells an iPhone which app may open this site's links, by which people come back from an institution's own page. */
function vouchForApp({ services }: Visit) {
  const { appleAppId } = services.settings;
  if (!appleAppId) return json({ detail: 'No app opens links to this server.' }, 404);
  return { applinks: { details: [{ appIDs: [appleAppId], components: [{ '/': '/links/*' }] }] } };
}

/** Connects institutions. Where the server reaches no real one, pages of its own stand in for the data providers. */
export const linking: Feature = {
  name: 'linking',
  migrations,
  sharedTables: ['coinbaseGrant'],
  resolvers,
  slowFields,
  routes: [
    publicRoute('GET', '/.well-known/apple-app-site-association', vouchForApp),
    ...authorizationRoutes,
    ...pageRoutes,
  ],
  async onAccountRestored(scope, accountId) {
    await requireNoSuccessor(scope, accountId);
    await takeBackLogins(scope, accountId);
  },
  onConnectionChanged: goOnElsewhere,
  beforeAccountDeleted: leaveToDouble,
};
