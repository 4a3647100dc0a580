import { ApolloLink, type OperationVariables } from '@apollo/client';
import { OperationTypeNode } from 'graphql';
import { defer, finalize, from, switchMap, tap } from 'rxjs';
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

function getRecordId({ input }: OperationVariables) {
  const { transactionId, id } = (input ?? {}) as { transactionId?: string; id?: string };
  return transactionId ?? id;
}

/** Requests can overtake each other, so a write waits until those before it to the same record have ended. */
export function createWriteOrderLink() {
  const lineEnds = new Map<string, Promise<unknown>>();

  return new ApolloLink((operation, forward) => {
    const id = operation.operationType === OperationTypeNode.MUTATION && getRecordId(operation.variables);
    if (!id) return forward(operation);

    return defer(() => {
      const turn = lineEnds.get(id) ?? Promise.resolve();
      let end: () => void;
      const lineEnd = new Promise<void>((resolve) => (end = resolve)).then(() => turn);
      lineEnds.set(id, lineEnd);
      void lineEnd.then(() => lineEnds.get(id) === lineEnd && lineEnds.delete(id));

      return from(turn).pipe(
        switchMap(() => forward(operation)),
        finalize(() => end()),
      );
    });
  });
}
