/*
 * Stores and lists members' ratings of the assistant's replies. Both ways in check ownership
 * first: listing through the thread, adding through the message's thread.
 */
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { optionalText, requiredText } from '../frame/input.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { SubmitAssistantFeedbackInput } from '../generated/resolvers.ts';
import { findThread } from './threads.ts';

const TYPES = ['positive', 'negative'];
const MAX_DETAILS = 10;
const MAX_COMMENTS_LENGTH = 4000;

/** What the member thought of a chat's replies, oldest first. */
export async function listFeedback(scope: Scope, threadId: string) {
  // Another member's thread is refused here, before any feedback is read.
  const { id } = await findThread(scope, threadId);
  return scope.db
    .selectFrom('assistantFeedback')
    .innerJoin('assistantMessage', 'assistantMessage.id', 'messageId')
    .selectAll('assistantFeedback')
    .where('threadId', '=', id)
    .orderBy('assistantFeedback.id')
    .execute();
}

/** Keeps every opinion: the latest of a reply counts. */
export async function addFeedback(scope: Scope, input: SubmitAssistantFeedbackInput) {
  const { feedbackType, messageId, details, comments } = input;
  if (!feedbackType || !TYPES.includes(feedbackType)) throw new Refusal('Please say whether the answer helped.');
  if (details && details.length > MAX_DETAILS) throw new Refusal('Please choose fewer reasons.');
  // The message must have this id, be a reply and not a question, and stand in a thread of the
  // caller. If one of these fails there is no row, and `found` below refuses while the values are
  // still being put together, so nothing is inserted.
  const message = await scope.db
    .selectFrom('assistantMessage')
    .innerJoin('assistantThread', 'assistantThread.id', 'threadId')
    .select('assistantMessage.id')
    .where('assistantMessage.id', '=', messageId ?? '')
    .where('kind', '=', 'assistant')
    .where('userId', '=', scope.userId)
    .executeTakeFirst();
  // Always a new row: a reply rated positive and then negative has two, listed in that order.
  // Missing details are stored as an empty list.
  await scope.db
    .insertInto('assistantFeedback')
    .values({
      id: newId(),
      messageId: found(message, 'answer').id,
      userId: scope.userId,
      feedbackType,
      details: JSON.stringify((details ?? []).map((detail) => requiredText(detail, 'details'))),
      comments: optionalText(comments, 'comments', MAX_COMMENTS_LENGTH),
      createdAt: scope.now().toISOString(),
    })
    .execute();
}
