import { useApolloClient } from '@apollo/client/react';
import type { DocumentNode } from 'graphql';
import { useEffect } from 'react';
import { onChanges, runReload } from './changes';
import type { Topic } from '@common/rules/topics';

/**
 * A root duty for lists that screens read from the cache for as long as they are open, such as the members: they follow
 * each change to the topic. What nobody has asked for yet isn't loaded.
 */
export function useFreshQueries(topic: Topic, queries: readonly DocumentNode[]) {
  const client = useApolloClient();
  useEffect(
    () =>
      onChanges((changes) => {
        if (!changes.some(({ topics }) => topics.includes(topic))) return;
        for (const query of queries) {
          if (client.readQuery({ query })) runReload(() => client.query({ query, fetchPolicy: 'network-only' }));
        }
      }),
    [client, topic, queries],
  );
}
