import type { ApolloClient, OperationVariables, TypedDocumentNode } from '@apollo/client';

import { client } from './client';

/** Asks for what a screen is about to ask for, while its code still loads. */
export function sendAhead<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  variables?: NoInfer<TVariables>,
): void {
  // Left to itself, the client would join the screen's query to this one, and its answer would wait for another.
  const context = { isSentAhead: true, queryDeduplication: false };
  const options = { query, variables, context, fetchPolicy: 'network-only' } as ApolloClient.QueryOptions<
    TData,
    TVariables
  >;
  // The screen's own query tells of a failure.
  client.query(options).catch(() => {});
}
