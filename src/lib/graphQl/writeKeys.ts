import { ApolloLink } from '@apollo/client';
import { OperationTypeNode } from 'graphql';
import { tap } from 'rxjs';
import { isAnswerLost } from '@/lib/errors/errors';
import { randomUUID } from '@/platform/uuid';
import { objToKey } from './objToKey';
import { isRepeatable, noteRepeat, type SentWrite } from './submissions';
import { isToSame, type WriteRequest } from './writes';

declare module '@apollo/client' {
  interface DefaultContext {
    /** By this the server knows a write that it has already done. */
    idempotencyKey?: string;
    /** Notes the key, or has it for a repeat. */
    write?: SentWrite;
  }
}

interface Attempt extends WriteRequest {
  key: string;
  request: string;
  screen?: object;
  write?: SentWrite;
}

/** Gives the same object for as long as the screen in front, or under a sheet that has been answered, is open. */
type GetScreen = () => object | undefined;

let getScreen: GetScreen = () => undefined;

/** Tells the keys of navigation, which the clients may not import. Start-up connects the two. */
export function connectWriteKeys(getFrontScreen: GetScreen) {
  getScreen = getFrontScreen;
}

/**
 * Gives each write a key, and gives it the same one again when the person repeats a write that has no answer yet, or
 * whose answer was lost, so that it is done once. Another write to the same field or record ends that, since a repeat is
 * then meant to undo it, and so does closing the screen: what is entered in a fresh form is a new record.
 */
export function createWriteKeyLink() {
  let attempts: Attempt[] = [];

  return new ApolloLink((operation, forward) => {
    const { operationType, operationName, query: mutation, variables } = operation;
    if (operationType !== OperationTypeNode.MUTATION) return forward(operation);

    const request = objToKey({ operationName, variables });
    const screen = getScreen();
    const { write } = operation.getContext();
    const repeated = attempts.find(
      (other) => other.request === request && other.screen === screen && (!other.write || isRepeatable(other.write)),
    );
    if (repeated?.write) noteRepeat(repeated.write);
    const key = write?.idempotencyKey ?? repeated?.key ?? randomUUID();
    const attempt: Attempt = { key, request, mutation, variables, screen, write };
    attempts = [...attempts.filter((other) => !isToSame(attempt, other)), attempt];
    operation.setContext({ idempotencyKey: key });
    if (write) write.idempotencyKey = key;

    const end = () => void (attempts = attempts.filter((other) => other !== attempt));
    return forward(operation).pipe(
      tap({
        next: end,
        error(error) {
          if (!isAnswerLost(error)) end();
        },
      }),
    );
  });
}
