import type { DocumentNode, OperationVariables } from '@apollo/client';
import { isEqual, pull } from 'es-toolkit';
import { getMutationFields, getRecordId } from './writes';

/** One write of a form, as it was sent. */
export interface SentWrite {
  mutation: DocumentNode;
  variables?: OperationVariables;
  /** By this the server knows the write when it comes again. */
  idempotencyKey?: string;
  /** Its answer, once the server has said that it was done. */
  data?: unknown;
  isLost?: boolean;
}

interface Submission {
  /** What the submission that is being repeated has sent, and this one hasn't yet. */
  earlier: SentWrite[];
  sent: SentWrite[];
}

const underWay = new Set<Submission>();

/**
 * Runs a form's submission, and tells what it has sent. Given the writes of an earlier one, it goes on where that has
 * stopped: what was answered isn't sent again, and what was lost has the same key.
 */
export async function runSubmission<Result>(
  submit: () => Result,
  earlier: readonly SentWrite[],
  onEnd: (sent: readonly SentWrite[]) => void,
): Promise<Awaited<Result>> {
  const submission: Submission = { earlier: [...earlier], sent: [] };
  underWay.add(submission);
  try {
    return await submit();
  } finally {
    underWay.delete(submission);
    onEnd(submission.sent);
  }
}

/** Of such writes the second doesn't replace the first: a person would have both. */
const ADDING = /^(add|create(?!OrUpdate)|moveMoney|withdraw)/;

const isAdding = ({ mutation, variables = {} }: SentWrite) =>
  getMutationFields(mutation).some(
    (field) => ADDING.test(field) || (field.startsWith('upsert') && !getRecordId(variables)),
  );

/**
 * Gives the earlier write that this one repeats, or else a new one. One that adds something, and was changed since it may
 * have been done, takes the earlier one's key: the server then does it only if the earlier one never came.
 */
export function noteWrite(mutation: DocumentNode, variables?: OperationVariables): SentWrite {
  let write: SentWrite = { mutation, variables };
  for (const { earlier } of underWay) {
    const alike = earlier.filter((each) => each.mutation === mutation);
    const repeated = alike.find((each) => isEqual(each.variables, variables));
    const changed = alike.find((each) => (each.isLost || each.data) && isAdding(each));
    if (repeated) write = repeated;
    else if (changed) write.idempotencyKey = changed.idempotencyKey;
    pull(earlier, [repeated ?? changed]);
  }
  for (const { sent } of underWay) sent.push(write);
  return write;
}
