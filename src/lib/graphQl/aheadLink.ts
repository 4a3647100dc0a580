import { ApolloLink } from '@apollo/client';
import { OperationTypeNode } from 'graphql';
import { type Observable, shareReplay } from 'rxjs';

import { getSession } from '@/lib/rest/session';

import { objToKey } from './objToKey';

/** A screen that comes later asks for itself. */
const LIFETIME_MS = 5000;

const answers = new Map<string, Observable<ApolloLink.Result>>();

/** Whoever asks next is answered anew. */
export const forgetAhead = () => answers.clear();

/** Gives the first query that repeats one of `sendAhead` the same answer. */
export function createAheadLink() {
  return new ApolloLink((operation, forward) => {
    // What was read before a write may be out of date.
    if (operation.operationType === OperationTypeNode.MUTATION) forgetAhead();
    if (operation.operationType !== OperationTypeNode.QUERY) return forward(operation);

    const key = objToKey({ token: getSession().token, name: operation.operationName, variables: operation.variables });
    const answer = answers.get(key);
    answers.delete(key);
    if (answer) return answer;
    if (!operation.getContext().isSentAhead) return forward(operation);

    const shared = forward(operation).pipe(shareReplay(1));
    answers.set(key, shared);
    setTimeout(() => answers.delete(key), LIFETIME_MS);
    return shared;
  });
}
