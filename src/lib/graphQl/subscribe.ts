import type { ApolloLink } from '@apollo/client';
import { GraphQLWsLink } from '@apollo/client/link/subscriptions';
import { createClient } from 'graphql-ws';

import { getSession } from '@/lib/rest/session';
import { clientPlatform } from '@/platform/appInfo';
import { getWebSocketWithHeaders } from '@/platform/webSocket';

import { getHeardUntil } from './changes';

declare module '@apollo/client' {
  interface DefaultContext {
    /** Runs each time a subscription's socket has opened. What happened before, nobody will tell. */
    onConnected?: () => void;
  }
}

const LOCAL_API_URL = 'http://127.0.0.1:8000';
const MAX_RETRY_WAIT_MS = 10_000;
const PING_EVERY_MS = 20_000;
const ANSWER_WITHIN_MS = 10_000;

export const getSubscriptionUrl = (apiUrl: string) =>
  `${(apiUrl || LOCAL_API_URL).replace(/^http/, 'ws')}/subscriptions`;

/** Runs a subscription on a socket of its own, which closes when the subscription ends. */
export function subscribe(operation: ApolloLink.Operation) {
  let silence: ReturnType<typeof setTimeout> | undefined;
  const socket = createClient({
    url: getSubscriptionUrl(getSession().apiUrl),
    lazy: true,
    keepAlive: PING_EVERY_MS,
    retryAttempts: Infinity,
    shouldRetry: () => true,
    on: {
      connected: () => operation.getContext().onConnected?.(),
      // Where the line went down and came back, the device may never hear that the server has given the socket up.
      ping(isReceived) {
        if (!isReceived) silence = setTimeout(() => socket.terminate(), ANSWER_WITHIN_MS);
      },
      pong: (isReceived) => isReceived && clearTimeout(silence),
      closed: () => clearTimeout(silence),
    },
    retryWait: (retries) =>
      new Promise((resolve) => setTimeout(resolve, Math.min(1000 * 2 ** retries, MAX_RETRY_WAIT_MS))),
    connectionParams: () => {
      const { token, actAsUserId } = getSession();
      return { token, actAsUserId, heardUntil: getHeardUntil() };
    },
    webSocketImpl: getWebSocketWithHeaders({
      'Client-Platform': clientPlatform,
      'User-Agent': 'Mobile app',
    }),
  });
  return new GraphQLWsLink(socket).request(operation);
}
