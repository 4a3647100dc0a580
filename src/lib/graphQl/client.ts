import { ApolloClient, ApolloLink, HttpLink } from '@apollo/client';
import { SetContextLink } from '@apollo/client/link/context';
import { OperationTypeNode } from 'graphql';
import { from, switchMap } from 'rxjs';

import { getDeviceUUID } from '@/lib/rest/deviceUUID';
import { fetchWithTimeout } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { appVersion, clientPlatform, userAgentOverride } from '@/platform/appInfo';

import { createAheadLink } from './aheadLink';
import { createCache } from './cache';
import { changesLink, onChanges } from './changes';
import { createErrorLink } from './errorLink';
import { createGatherLink } from './gatherLink';
import { createWriteKeyLink } from './writeKeys';
import { createWriteOrderLink } from './writes';

const headerLink = new SetContextLink(async ({ idempotencyKey, triedActAsUserId }) => {
  const deviceUUID = await getDeviceUUID();
  const { token, ...session } = getSession();
  const actAsUserId = triedActAsUserId ?? session.actAsUserId;
  return {
    sentToken: token,
    headers: {
      authorization: `Token ${token}`,
      'Client-Platform': clientPlatform,
      'Device-UUID': deviceUUID,
      'Quorvan-Client': 'quorvan-mobile-app-graphql',
      'Quorvan-Client-Version': appVersion,
      ...(userAgentOverride && { 'User-Agent': userAgentOverride }),
      ...(actAsUserId && { 'Act-As-User': actAsUserId }),
      ...(idempotencyKey && { 'Idempotency-Key': idempotencyKey }),
    },
  };
});

const httpLink = new HttpLink({
  uri: () => `${getSession().apiUrl}/graphql`,
  fetch: fetchWithTimeout,
});

// Few screens subscribe, so the socket client is loaded by the first that does.
const subscriptionLink = new ApolloLink((operation) =>
  from(import('./subscribe')).pipe(switchMap(({ subscribe }) => subscribe(operation))),
);

/**
 * What is asked after a change must not join the same question from before it, whose answer may be older. The client has no
 * other way to forget which ones are under way.
 */
function askAnewAfterChanges(client: ApolloClient) {
  const queryManager = client['queryManager'] as { inFlightLinkObservables: object };
  onChanges(() => {
    const Questions = queryManager.inFlightLinkObservables.constructor as new (isWeak: boolean) => object;
    queryManager.inFlightLinkObservables = new Questions(false);
  });
}

export function createClient() {
  const client = new ApolloClient({
    link: ApolloLink.from([
      createGatherLink(),
      createAheadLink(),
      changesLink,
      createWriteKeyLink(),
      createWriteOrderLink(),
      createErrorLink(),
      headerLink,
    ]).split(({ operationType }) => operationType === OperationTypeNode.SUBSCRIPTION, subscriptionLink, httpLink),
    cache: createCache(),
    defaultOptions: { watchQuery: { fetchPolicy: 'cache-and-network' } },
    devtools: { enabled: false },
  });
  askAnewAfterChanges(client);
  return client;
}

export const client = createClient();
