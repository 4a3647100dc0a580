import type { ApolloClient, DocumentNode, OperationVariables } from '@apollo/client';
import { isEqual, pull, remove } from 'es-toolkit';
import { Common_WithdrawWritesDocument } from '@common/generated/graphql';
import { randomUUID } from '@/platform/uuid';
import { doesAdd } from './additions';
import { getMutationFields, getRecordId, isToSame, type WriteRequest } from './writes';

/** One write of a form, as it was sent. */
export interface SentWrite extends WriteRequest {
  /** A second one wouldn't replace it: a person would have both. */
  isAddition?: boolean;
  /** It would take the place of an earlier one, which stays where this one is refused. */
  isCorrection?: boolean;
  /** By this the server knows the write when it comes again. A correction's is followed by those that it replaces. */
  idempotencyKey?: string;
  /** Absent while there is no answer yet, also when it is sent again. */
  outcome?: 'done' | 'lost' | 'not done';
  /** The server was told not to do it any more, so unless it was done before, its key is of no use. */
  isWithdrawn?: boolean;
  /** The answer to one that was done, unless that was lost. */
  data?: unknown;
}

interface Submission {
  /** What the submission that is being repeated has sent, and this one hasn't yet. */
  earlier: SentWrite[];
  sent: SentWrite[];
  /** Whether its form has closed. */
  isLeft: () => boolean;
}

const underWay = new Set<Submission>();

/** They may still arrive, though their form has closed. A second entry undoes nothing, so additions aren't among them. */
const lostWrites = new Set<SentWrite>();

/** For when somebody else signs in. */
export const forgetLostWrites = () => lostWrites.clear();

/** Notes what became of a write. */
export function noteOutcome(write: SentWrite, outcome: SentWrite['outcome']) {
  write.outcome = outcome;
  if (outcome === 'lost' && !write.isAddition) lostWrites.add(write);
  else lostWrites.delete(write);
}

/** Whether it can be sent again under its key. */
export const isRepeatable = ({ outcome, isWithdrawn }: SentWrite) =>
  outcome === 'done' || (outcome !== 'not done' && !isWithdrawn);

/** What is on its way again isn't lost, and must not be withdrawn. */
export function noteRepeat(write: SentWrite) {
  lostWrites.delete(write);
  if (write.outcome === 'lost') write.outcome = undefined;
}

async function askForOutcomes(client: ApolloClient, lost: readonly SentWrite[]) {
  const keys = lost.map(({ idempotencyKey = '' }) => idempotencyKey.split(' '));
  for (const write of lost) {
    lostWrites.delete(write);
    write.isWithdrawn = true;
  }
  try {
    const { data } = await client.mutate({
      mutation: Common_WithdrawWritesDocument,
      variables: { keys: keys.flat() },
      context: { repeatsWhenLost: () => true },
    });
    const doneKeys = new Set(data?.withdrawWrites?.doneKeys);
    lost.forEach((write, index) =>
      noteOutcome(write, keys[index]!.some((key) => doneKeys.has(key)) ? 'done' : 'not done'),
    );
  } catch (error) {
    for (const write of lost) noteOutcome(write, 'lost');
    throw error;
  }
}

let withdrawal: Promise<unknown> | undefined;

/** Asks which of these were done. The others never will be, however late they arrive. What is sent meanwhile waits. */
export function withdraw(client: ApolloClient, lost: readonly SentWrite[]) {
  const current = Promise.all([withdrawal, askForOutcomes(client, lost)]).finally(() => {
    if (withdrawal === current) withdrawal = undefined;
  });
  withdrawal = current;
  return current;
}

/**
 * Withdraws the lost writes that would undo this one if they arrived after it, whichever screen has sent them. Those that
 * it repeats stay. Gives nothing when there is nothing to wait for.
 */
export function withdrawBefore(client: ApolloClient, request: WriteRequest) {
  const isRepeated = (other: SentWrite) =>
    (other.mutation === request.mutation && isEqual(other.variables, request.variables)) ||
    [...underWay].some(({ earlier }) => earlier.includes(other));
  const overtaken = [...lostWrites].filter((other) => isToSame(request, other) && !isRepeated(other));
  return overtaken.length > 0 ? withdraw(client, overtaken) : withdrawal;
}

/**
 * Runs a form's submission, and notes in `sent` what it sends. Given the writes of an earlier one, it goes on where that has
 * stopped: what was answered isn't sent again, and what was lost has the same key.
 */
export async function runSubmission<Result>(
  submit: () => Result,
  earlier: readonly SentWrite[],
  sent: SentWrite[],
  isLeft = () => false,
): Promise<Awaited<Result>> {
  const submission: Submission = { earlier: [...earlier], sent, isLeft };
  underWay.add(submission);
  try {
    return await submit();
  } finally {
    underWay.delete(submission);
  }
}

/** Whether nobody is left to send it again, since its form has closed. */
export const hasBeenLeft = (write: SentWrite) =>
  [...underWay].some(({ sent, isLeft }) => sent.includes(write) && isLeft());

const isAdding = (mutation: DocumentNode, variables: OperationVariables) =>
  getMutationFields(mutation).some(
    (field) => doesAdd(field) && !(field.startsWith('upsert') && getRecordId(variables)),
  );

/**
 * Gives the earlier write that this one repeats, or else a new one. One that adds something, and was changed since it may
 * have been done, names the earlier ones after its own key: the server then does it in place of them.
 */
export function noteWrite(
  mutation: DocumentNode,
  variables: OperationVariables,
  isAddition = isAdding(mutation, variables),
): SentWrite {
  let write: SentWrite = { mutation, variables, isAddition };
  for (const { earlier } of underWay) {
    const alike = earlier.filter((each) => each.mutation === mutation && each.outcome !== 'not done');
    const repeated = alike.find((each) => isRepeatable(each) && isEqual(each.variables, variables));
    const changed = alike.find((each) => each.isAddition);
    if (repeated) write = repeated;
    else if (changed) {
      write.isCorrection = true;
      write.idempotencyKey = [randomUUID(), changed.idempotencyKey].join(' ');
    }
    pull(earlier, [repeated ?? changed]);
    // What it does to one of those before it, that one would have to do again.
    if (!repeated) remove(earlier, (each) => !each.isAddition && isToSame(each, write));
  }
  for (const { sent } of underWay) sent.push(write);
  noteRepeat(write);
  return write;
}
