import type { ApolloCache, ApolloClient, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useApolloClient } from '@apollo/client/react';

import { firstErrorWithCode, GraphQlMutationError, isOutcomeUnknown } from '@/lib/errors/errors';
import { noteSubject } from '@/lib/errors/subjects';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { waitInFront } from '@/platform/appState';
import { ErrorCode } from '@common/generated/graphql';

import { describeWrite } from './describeWrite';
import { getPayloads, isAllDone, throwUnlessDone } from './errors';
import { hasBeenLeft, noteOutcome, noteWrite, withdrawBefore, type SentWrite } from './submissions';

type Intersection<Union> = (Union extends unknown ? (member: Union) => void : never) extends (member: infer All) => void
  ? All
  : never;

/** What a mutation's field answers. A document with several fields gets their answers in one record. */
export type Payload<Data> = Intersection<NonNullable<Data[Exclude<keyof Data, '__typename'>]>>;

const joinPayloads = <Data>(data: Data | null | undefined) => Object.assign({}, ...getPayloads(data)) as Payload<Data>;

export type WriteOptions<Data, Variables extends OperationVariables> = Pick<
  ApolloClient.MutateOptions<Data, Variables>,
  'optimisticResponse' | 'refetchQueries' | 'awaitRefetchQueries' | 'context'
> & {
  /** Changes the cache beyond the records in the answer. Runs for the expected answer too, but not for a refusal. */
  update?: (cache: ApolloCache, payload: Payload<Data>, variables: Variables) => void;
  /** Writes with the same key go out one after another. Without one, those to the same `input.id` do. */
  orderKey?: string;
  /** Gives a refused payload to a caller that has words of its own for what is missing in it. */
  resolvesRefusals?: boolean;
  /**
   * For the last step of something that can only begin anew, such as an upload: when its answer is lost, it is sent once
   * more by itself.
   */
  repeatsWhenLost?: boolean;
  /** Whether it adds a record, where its name doesn't tell. */
  isAddition?: boolean;
  /** What it is about, where its ids don't tell: a message about its failure may be read on another screen. */
  subject?: string;
  /** For a write that belongs to something other than the open screen, such as a picture. */
  idempotencyKey?: string;
};

/** What became of a write that failed. One that was to take an earlier one's place leaves that to the next. */
function getOutcome({ isCorrection }: SentWrite, error?: unknown) {
  const staysBeside = CombinedGraphQLErrors.is(error) && firstErrorWithCode(error.errors, ErrorCode.ALREADY_SAVED);
  return isOutcomeUnknown(error) || (isCorrection && !staysBeside) ? 'lost' : 'not done';
}

/** What `useWrite` does, for a form that is handed its mutation. Resolves to the answer's whole `data`. */
export async function sendWrite<Data, Variables extends OperationVariables>(
  client: ApolloClient,
  mutation: TypedDocumentNode<Data, Variables>,
  variables: Variables,
  options: WriteOptions<NoInfer<Data>, NoInfer<Variables>> = {},
) {
  const {
    update,
    orderKey,
    resolvesRefusals,
    repeatsWhenLost = false,
    isAddition,
    subject,
    idempotencyKey,
    context,
    ...mutateOptions
  } = options;
  const withdrawal = withdrawBefore(client, { mutation, variables });
  if (withdrawal) await waitInFront(withdrawal);
  const write = noteWrite(mutation, variables, isAddition);
  if (write.data) return write.data as Data;
  write.idempotencyKey ??= idempotencyKey;

  try {
    const { data } = await client.mutate<Data>({
      ...mutateOptions,
      mutation,
      variables,
      context: { ...context, orderKey, write, repeatsWhenLost: () => repeatsWhenLost || hasBeenLeft(write) },
      update(cache, answer) {
        if (isAllDone(answer.data)) update?.(cache, joinPayloads(answer.data), variables);
      },
    } as ApolloClient.MutateOptions<Data>);
    if (isAllDone(data)) write.data = data;
    noteOutcome(write, write.data ? 'done' : getOutcome(write));
    if (!resolvesRefusals) throwUnlessDone(data);
    return data;
  } catch (error) {
    // What a refusal leaves is noted above.
    if (!(error instanceof GraphQlMutationError)) noteOutcome(write, getOutcome(write, error));
    noteSubject(error, subject ?? describeWrite(client.cache, variables));
    throw error;
  }
}

/**
 * Gives a function that sends a write and resolves to its payload, once the server has said that it was done.
 * A refusal rejects with a `GraphQlMutationError`, whose words a form shows under its fields. Nothing is done twice.
 */
export function useWrite<Data, Variables extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Variables>,
  options?: WriteOptions<NoInfer<Data>, NoInfer<Variables>>,
) {
  const client = useApolloClient();
  return useStableCallback(
    async (variables: Variables, callOptions?: WriteOptions<NoInfer<Data>, NoInfer<Variables>>) =>
      joinPayloads(await sendWrite(client, mutation, variables, { ...options, ...callOptions })),
  );
}
