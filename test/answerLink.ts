import { ApolloLink, type TypedDocumentNode } from '@apollo/client';
import { isPlainObject } from 'es-toolkit';
import { getOperationAST, OperationTypeNode, type DocumentNode } from 'graphql';
import { defer, NEVER } from 'rxjs';

import { answerDocument, type AnswerOptions } from '@common/mocks/answerDocument';
import type { DeepPartial } from '@common/mocks/types';

import { isAllDone } from '@/lib/graphQl/errors';

/** The fields that matter to the test, or an error with which the request fails. */
type Reply<Data> = DeepPartial<Data> | Error;

export interface Answer {
  operationName: string | undefined;
  reply(variables: unknown): unknown;
}

const nameOf = (document: DocumentNode) => getOperationAST(document)?.name?.value;

/** How the server answers an operation. A function may look at the variables, and may take its time. */
export function answer<Data, Variables>(
  document: TypedDocumentNode<Data, Variables>,
  reply: NoInfer<Reply<Data> | ((variables: Variables) => Reply<Data> | Promise<Reply<Data>>)>,
): Answer {
  return {
    operationName: nameOf(document),
    reply: (variables) => (reply instanceof Function ? reply(variables as Variables) : reply),
  };
}

/** A reply that never comes, for looking at the loading state: `answer(GetTagsDocument, never)`. */
export const never = () => new Promise<never>(() => {});

/** A screen that closes with its test sends what was lost once more, when nobody is left to hear of it. */
let isOver = false;
afterAll(() => {
  isOver = true;
});

/** A link that answers every operation with sample values under whatever `answers` gives, and keeps what was sent. */
export function createAnswerLink(initialAnswers: Answer[], options: AnswerOptions) {
  const answers = [...initialAnswers];
  const operations: ApolloLink.Operation[] = [];

  const link = new ApolloLink((operation) => {
    operations.push(operation);
    const given = answers.findLast(({ operationName }) => operationName === operation.operationName);
    if (isOver || (!given && operation.operationType === OperationTypeNode.SUBSCRIPTION)) return NEVER;

    return defer(async () => {
      const reply = await given?.reply(operation.variables);
      if (reply instanceof Error) throw reply;
      const data = answerDocument<Record<string, unknown>, unknown>(
        operation.query,
        isPlainObject(reply) ? reply : {},
        options,
      );
      // Otherwise it leaves open what was changed.
      const isRefused = operation.operationType === OperationTypeNode.MUTATION && !isAllDone(data);
      return { data, extensions: isRefused ? { changed: [] } : undefined };
    });
  });

  return {
    link,
    /** Changes how the server answers from now on. */
    setAnswer: (next: Answer) => void answers.push(next),
    /** The variables of each request of `document` so far. */
    requestsOf: <Variables>(document: TypedDocumentNode<unknown, Variables>) =>
      operations
        .filter(({ operationName }) => operationName === nameOf(document))
        .map(({ variables }) => variables as Variables),
  };
}
