import { ApolloLink, type Observable } from '@apollo/client';
import { OperationTypeNode } from 'graphql';
import { finalize, shareReplay } from 'rxjs';

import { onChanges } from './changes';
import { toQuestionKey } from './questionKey';

/**
 * Sends the same question once at a time, unless `isAlone` stands in its context. What is asked after a change doesn't join
 * one from before it, whose answer may be older.
 */
export function createJoinLink() {
  const answers = new Map<string, Observable<ApolloLink.Result>>();
  onChanges(() => answers.clear());

  return new ApolloLink((operation, forward) => {
    const { isAlone } = operation.getContext() as { isAlone?: boolean };
    if (operation.operationType !== OperationTypeNode.QUERY || isAlone) return forward(operation);

    const key = toQuestionKey(operation);
    const underWay = answers.get(key);
    if (underWay) return underWay;
    const answer = forward(operation).pipe(
      finalize(() => answers.get(key) === answer && answers.delete(key)),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    answers.set(key, answer);
    return answer;
  });
}
