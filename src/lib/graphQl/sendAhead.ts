import type { ApolloClient, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { noop } from 'es-toolkit';
import type { DocumentNode } from 'graphql';

import { getSession } from '@/lib/rest/session';

import type { AheadTicket } from './aheadLink';
import { answersInCache } from './cache';
import { client } from './client';

/**
 * Asks for what a screen is about to ask for, while its code still loads, and puts the answer into the cache. It is
 * dropped unless `isOfUse`, after a write, and when somebody else has signed in. Gives nothing then, nor after a failure.
 * Screens read a fact from the cache, so what next asks the server for it is a reload, which needs an answer of its own.
 */
export async function sendAhead<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  variables?: NoInfer<TVariables>,
  { isOfUse = true, isFact = false }: { isOfUse?: boolean | Promise<boolean>; isFact?: boolean } = {},
): Promise<TData | undefined> {
  const { token } = getSession();
  const ahead: AheadTicket = { forget: noop, isOutdated: false };
  // Left to itself, the client would join the screen's query to this one, and its answer would wait for another.
  const context = { ahead, isAlone: true };
  const options = { query, variables, context, fetchPolicy: 'no-cache' } as ApolloClient.QueryOptions<
    TData,
    TVariables
  >;
  // The screen's own query tells of a failure.
  const { data } = await client.query(options).catch(() => ({ data: undefined }));
  const isWelcome = await isOfUse;
  if (!isWelcome) ahead.forget();
  if (!isWelcome || !data || ahead.isOutdated || token !== getSession().token) return undefined;
  const document: DocumentNode = query;
  client.writeQuery({ query: document, variables, data });
  answersInCache.add(data);
  if (isFact) ahead.forget();
  return data;
}
