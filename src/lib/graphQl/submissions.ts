import type { DocumentNode, OperationVariables } from '@apollo/client';
import { isEqual, pull } from 'es-toolkit';
import { randomUUID } from '@/platform/uuid';
import { doesAdd } from './topics';
import { getMutationFields, getRecordId } from './writes';

/** One write of a form, as it was sent. */
export interface SentWrite {
  mutation: DocumentNode;
  variables: OperationVariables;
  /** A second one wouldn't replace it: a person would have both. */
  isAddition?: boolean;
  /** It would take the place of an earlier one, which stays where this one is refused. */
  isCorrection?: boolean;
  /** By this the server knows the write when it comes again. A correction's is followed by those that it replaces. */
  idempotencyKey?: string;
  /** Absent while there is no answer yet. */
  outcome?: 'done' | 'lost' | 'not done';
  /** The answer to one that was done, unless that was lost. */
  data?: unknown;
}

interface Submission {
  /** What the submission that is being repeated has sent, and this one hasn't yet. */
  earlier: SentWrite[];
  sent: SentWrite[];
}

const underWay = new Set<Submission>();

/**
 * Runs a form's submission, and notes in `sent` what it sends. Given the writes of an earlier one, it goes on where that has
 * stopped: what was answered isn't sent again, and what was lost has the same key.
 */
export async function runSubmission<Result>(
  submit: () => Result,
  earlier: readonly SentWrite[],
  sent: SentWrite[],
): Promise<Awaited<Result>> {
  const submission: Submission = { earlier: [...earlier], sent };
  underWay.add(submission);
  try {
    return await submit();
  } finally {
    underWay.delete(submission);
  }
}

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
    const alike = earlier.filter((each) => each.mutation === mutation);
    const repeated = alike.find((each) => isEqual(each.variables, variables));
    const changed = alike.find((each) => each.isAddition);
    if (repeated) write = repeated;
    else if (changed) {
      write.isCorrection = true;
      write.idempotencyKey = [randomUUID(), changed.idempotencyKey].join(' ');
    }
    pull(earlier, [repeated ?? changed]);
  }
  for (const { sent } of underWay) sent.push(write);
  return write;
}
