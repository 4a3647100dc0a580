import { ApolloLink } from '@apollo/client';
import { OperationTypeNode } from 'graphql';
import { tap } from 'rxjs';

type Listener = (operationName: string) => void;

const listeners = new Set<Listener>();

/** For figures that the server works out, such as sums, which no mutation's answer updates in the cache. */
export function onWriteAnswered(listener: Listener) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const writesLink = new ApolloLink((operation, forward) => {
  if (operation.operationType !== OperationTypeNode.MUTATION) return forward(operation);
  return forward(operation).pipe(tap(() => listeners.forEach((listener) => listener(operation.operationName ?? ''))));
});
