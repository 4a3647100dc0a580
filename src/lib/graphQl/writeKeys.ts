import { ApolloLink } from '@apollo/client';
import { OperationTypeNode } from 'graphql';
import { tap } from 'rxjs';
import { randomUUID } from '@/platform/uuid';
import { objToKey } from './objToKey';
import { getMutationFields, getRecordId, isOutcomeUnknown } from './writes';

declare module '@apollo/client' {
  interface DefaultContext {
    /** By this the server knows a write that it has already done. */
    idempotencyKey?: string;
  }
}

interface Attempt {
  key: string;
  request: string;
  fields: string[];
  recordId?: string;
  screen?: object;
  /** It ended, and the server's verdict never came. */
  isLost: boolean;
}

/** Gives the same object for as long as the screen in front is open. */
type GetScreen = () => object | undefined;

let getScreen: GetScreen = () => undefined;

/** Tells the keys of navigation, which the clients may not import. Start-up connects the two. */
export function connectWriteKeys(getFrontScreen: GetScreen) {
  getScreen = getFrontScreen;
}

/**
 * Gives each write a key, and gives it the same one again when the person repeats a write whose answer was lost, so
 * that it is done once. Another write to the same field or record ends that, since a repeat is then meant to undo it,
 * and so does closing the screen: what is entered in a fresh form is a new record.
 */
export function createWriteKeyLink() {
  let attempts: Attempt[] = [];

  return new ApolloLink((operation, forward) => {
    const { operationType, operationName, query, variables } = operation;
    if (operationType !== OperationTypeNode.MUTATION) return forward(operation);

    const request = objToKey({ operationName, variables });
    const [fields, recordId, screen] = [getMutationFields(query), getRecordId(variables), getScreen()];
    const lost = attempts.find((other) => other.isLost && other.request === request && other.screen === screen);
    const attempt: Attempt = { key: lost?.key ?? randomUUID(), request, fields, recordId, screen, isLost: false };
    const isUntouched = (other: Attempt) =>
      !other.fields.some((field) => fields.includes(field)) && (!recordId || other.recordId !== recordId);
    attempts = [...attempts.filter(isUntouched), attempt];
    operation.setContext({ idempotencyKey: attempt.key });

    const end = () => void (attempts = attempts.filter((other) => other !== attempt));
    return forward(operation).pipe(
      tap({
        next: end,
        error(error) {
          if (isOutcomeUnknown(error)) attempt.isLost = true;
          else end();
        },
      }),
    );
  });
}
