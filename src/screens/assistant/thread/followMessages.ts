import type { ApolloClient } from '@apollo/client';
import { noop } from 'es-toolkit';
import { gql } from '@/lib/graphQl/gql';
import {
  Common_GetMessageThreadDocument,
  Mobile_OnMessageCreatedDocument,
  Mobile_OnMessageUpdatedDocument,
} from '@common/generated/graphql';
import { addCreatedMessage, type Message } from './threadMessages';

const ON_THREAD_UPDATED = gql(`
  subscription Mobile_OnMessageThreadUpdated {
    onMessageThreadUpdated {
      messageThread {
        ...Mobile_MessageThreadListItemFields
      }
    }
  }
`);

interface Follower {
  getThreadId: () => string | undefined;
  onMessage: (message: Message, isNew: boolean) => void;
  /** What happened before this is for the follower to fetch. */
  onConnected: () => void;
}

function addToCachedThread({ cache }: ApolloClient, threadId: string, message: Message) {
  cache.updateQuery({ query: Common_GetMessageThreadDocument, variables: { threadId } }, (data) =>
    data?.messageThread ? { ...data, messageThread: addCreatedMessage(data.messageThread, message) } : undefined,
  );
}

/** Keeps the threads in the cache as the server tells of them. Gives a function that ends this. */
export function followMessages(client: ApolloClient, { getThreadId, onMessage, onConnected }: Follower) {
  const options = { context: { onConnected } };
  const isOpen = (message: Message | null | undefined): message is Message =>
    Boolean(message?.threadId) && message?.threadId === getThreadId();

  const subscriptions = [
    client.subscribe({ ...options, query: Mobile_OnMessageCreatedDocument }).subscribe({
      next({ data }) {
        const message = data?.onMessageCreated?.message;
        // A quick answer can come before the screen has drawn that its thread is open.
        if (message?.threadId) addToCachedThread(client, message.threadId, message);
        if (isOpen(message)) onMessage(message, true);
      },
      error: noop,
    }),
    // The cache changes records that it knows by itself, wherever they are shown.
    client.subscribe({ ...options, query: Mobile_OnMessageUpdatedDocument }).subscribe({
      next({ data }) {
        const message = data?.onMessageUpdated?.message;
        if (isOpen(message)) onMessage(message, false);
      },
      error: noop,
    }),
    client.subscribe({ query: ON_THREAD_UPDATED }).subscribe({ error: noop }),
  ];
  return () => subscriptions.forEach((subscription) => subscription.unsubscribe());
}
