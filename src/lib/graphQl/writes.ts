import { ApolloLink, type OperationVariables } from '@apollo/client';
import { OperationTypeNode } from 'graphql';
import { tap } from 'rxjs';
import { createEmitter } from '@common/lib/createEmitter';

export type Write = { operationName: string; variables: OperationVariables };

const answers = createEmitter<[Write]>();

/** For figures that the server works out, such as sums, which no mutation's answer updates in the cache. */
export const onWriteAnswered = answers.subscribe;

export const writesLink = new ApolloLink((operation, forward) => {
  if (operation.operationType !== OperationTypeNode.MUTATION) return forward(operation);
  const { operationName = '', variables } = operation;
  return forward(operation).pipe(tap(() => answers.emit({ operationName, variables })));
});
