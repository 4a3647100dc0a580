import { ApolloLink } from '@apollo/client';
import { OperationTypeNode } from 'graphql';
import { tap } from 'rxjs';
import { createEmitter } from '@common/lib/createEmitter';

const answers = createEmitter<[operationName: string]>();

/** For figures that the server works out, such as sums, which no mutation's answer updates in the cache. */
export const onWriteAnswered = answers.subscribe;

export const writesLink = new ApolloLink((operation, forward) => {
  if (operation.operationType !== OperationTypeNode.MUTATION) return forward(operation);
  return forward(operation).pipe(tap(() => answers.emit(operation.operationName ?? '')));
});
