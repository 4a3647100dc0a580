import { ApolloLink, type OperationVariables } from '@apollo/client';
import { getMainDefinition } from '@apollo/client/utilities';
import { type DocumentNode, Kind, OperationTypeNode } from 'graphql';
import { defer, finalize, from, switchMap } from 'rxjs';
import { waitInFront } from '@/platform/appState';

declare module '@apollo/client' {
  interface DefaultContext {
    /** Writes with the same key go out one after another. */
    orderKey?: string;
  }
}

export interface WriteRequest {
  mutation: DocumentNode;
  variables: OperationVariables;
}

export const getMutationFields = (document: DocumentNode) =>
  getMainDefinition(document).selectionSet.selections.flatMap((field) =>
    field.kind === Kind.FIELD ? field.name.value : [],
  );

export function getRecordId({ input }: OperationVariables) {
  const { transactionId, id } = (input ?? {}) as { transactionId?: string; id?: string };
  return transactionId ?? id;
}

/** Whether a write may undo another, since both are to one record, or do the same. */
export function isToSame(one: WriteRequest, other: WriteRequest) {
  const recordId = getRecordId(one.variables);
  const fields = getMutationFields(one.mutation);
  return (
    (!!recordId && recordId === getRecordId(other.variables)) ||
    getMutationFields(other.mutation).some((field) => fields.includes(field))
  );
}

/**
 * Requests can overtake each other, so a write waits until those before it with the same key have ended.
 * Without a key of its own it waits for those to the same record.
 */
export function createWriteOrderLink() {
  const lineEnds = new Map<string, Promise<unknown>>();

  return new ApolloLink((operation, forward) => {
    if (operation.operationType !== OperationTypeNode.MUTATION) return forward(operation);
    const key = operation.getContext().orderKey ?? getRecordId(operation.variables);
    if (!key) return forward(operation);

    return defer(() => {
      const turn = lineEnds.get(key) ?? Promise.resolve();
      let end: () => void;
      const lineEnd = new Promise<void>((resolve) => (end = resolve)).then(() => turn);
      lineEnds.set(key, lineEnd);
      void lineEnd.then(() => lineEnds.get(key) === lineEnd && lineEnds.delete(key));

      return from(waitInFront(turn)).pipe(
        switchMap(() => forward(operation)),
        finalize(() => end()),
      );
    });
  });
}
