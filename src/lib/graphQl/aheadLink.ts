import { ApolloLink } from '@apollo/client';
import { OperationTypeNode } from 'graphql';
import { type Observable, shareReplay } from 'rxjs';

import { onChanges } from './changes';
import { toQuestionKey } from './questionKey';

/** On a slow connection, the screen's code takes long to come. One that comes later still asks for itself. */
const LIFETIME_MS = 20_000;

/** Comes along in the context of a query that `sendAhead` sends. */
export interface AheadTicket {
  /** Whoever asks next is answered anew. */
  forget: () => void;
  /** A write has begun since, or another device has made one, of which the answer may not know. */
  isOutdated: boolean;
}

/** Gives the first query that repeats one of `sendAhead` the same answer. */
export function createAheadLink() {
  const answers = new Map<string, { shared: Observable<ApolloLink.Result>; sentAt: number }>();
  const tickets = new Set<AheadTicket>();

  function forgetAll() {
    answers.clear();
    for (const ticket of tickets) ticket.isOutdated = true;
    tickets.clear();
  }
  onChanges(forgetAll);

  return new ApolloLink((operation, forward) => {
    if (operation.operationType === OperationTypeNode.MUTATION) forgetAll();
    if (operation.operationType !== OperationTypeNode.QUERY) return forward(operation);

    const key = toQuestionKey(operation);
    const answer = answers.get(key);
    answers.delete(key);
    if (answer && Date.now() - answer.sentAt < LIFETIME_MS) return answer.shared;
    const { ahead } = operation.getContext() as { ahead?: AheadTicket };
    if (!ahead) return forward(operation);

    const shared = forward(operation).pipe(shareReplay(1));
    answers.set(key, { shared, sentAt: Date.now() });
    tickets.add(ahead);
    ahead.forget = () => void answers.delete(key);
    return shared;
  });
}
