import type { ApolloClient, OperationVariables, TypedDocumentNode } from '@apollo/client';

import { client } from './client';

/** Asks for what a screen is about to ask for, while its code still loads. Gives nothing after a failure. */
export async function sendAhead<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  variables?: NoInfer<TVariables>,
): Promise<TData | undefined> {
  // Left to itself, the client would join the screen's query to this one, and its answer would wait for another.
  const context = { isSentAhead: true, queryDeduplication: false };
  const options = { query, variables, context, fetchPolicy: 'network-only' } as ApolloClient.QueryOptions<
    TData,
    TVariables
  >;
  try {
    return (await client.query(options)).data;
  } catch {
    // The screen's own query tells of it.
    return undefined;
  }
}
