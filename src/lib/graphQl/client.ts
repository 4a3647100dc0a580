/*
 * Builds the GraphQL client from a chain of links and a cache. An operation goes down the list in
 * `createClient`, unless a link answers it itself, and ends at the socket for a subscription or at
 * HTTP for the rest; answers come back up the same way.
 */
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
import { changesLink } from './changes';
import { createErrorLink } from './errorLink';
import { createGatherLink } from './gatherLink';
import { createJoinLink } from './joinLink';
import { createRepeatLink } from './repeatLink';
import { forgetLostWrites } from './submissions';
import { createWriteKeyLink } from './writeKeys';
import { createWriteOrderLink } from './writes';

/**
 * Stands below the links that hold or repeat an operation, so the token is read when a request
 * really goes out. `sentToken` keeps in the context which token that was.
 */
const headerLink = new SetContextLink(async ({ idempotencyKey, triedActAsUserId }) => {
  const deviceUUID = await getDeviceUUID();
  const { token, ...session } = getSession();
  // An account that is only being tried goes before the session's own.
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

/**
 * The address is a function, so a change of environment needs no new client.
 */
const httpLink = new HttpLink({
  uri: () => `${getSession().apiUrl}/graphql`,
  fetch: fetchWithTimeout,
});

// Few screens subscribe, so the socket client is loaded by the first that does.
const subscriptionLink = new ApolloLink((operation) =>
  from(import('./subscribe')).pipe(switchMap(({ subscribe }) => subscribe(operation))),
);

/**
 * Each call makes its own cache and most links, but `changesLink` and `headerLink` are shared
 * between clients.
 */
export const createClient = () =>
  new ApolloClient({
    link: ApolloLink.from([
      createJoinLink(),
      createGatherLink(),
      createAheadLink(),
      changesLink,
      createWriteKeyLink(),
      createWriteOrderLink(),
      createRepeatLink(),
      createErrorLink(),
      headerLink,
    ]).split(({ operationType }) => operationType === OperationTypeNode.SUBSCRIPTION, subscriptionLink, httpLink),
    cache: createCache(),
    defaultOptions: { watchQuery: { fetchPolicy: 'cache-and-network' } },
    // That is left to `createJoinLink`, since the client's own way knows nothing of changes.
    queryDeduplication: false,
    devtools: { enabled: false },
  });

export const client = createClient();

// Registered on this client alone; others from `createClient` don't do it.
client.onClearStore(() => Promise.resolve(forgetLostWrites()));
