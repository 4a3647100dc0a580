/*
 * Turns a thread's stored messages into the questions and answers that the next answer builds on.
 * Status messages are left out by the query, and unfinished replies when the messages are paired.
 */
import { CONTINUE_RESPONSE_MESSAGE } from '../../common/rules/signals.ts';
import type { Scope } from '../frame/context.ts';
import type { Message } from './threads.ts';
import type { Conversation } from './types.ts';

/** What was said long ago matters to no answer, and a language model reads all of it. */
const MAX_MESSAGES = 40;

type Told = Pick<Message, 'kind' | 'content' | 'state' | 'createdAt'>;

function toConversation(messages: Told[], { dayOf }: Scope): Conversation {
  const questions: Conversation['questions'] = [];
  for (const { kind, content, state, createdAt } of messages) {
    const last = questions.at(-1);
    // A request to continue an unanswered question adds no question, so the reply lands on the
    // original one and keeps its day.
    const takesUpLast = content === CONTINUE_RESPONSE_MESSAGE && last && last.answer === undefined;
    if (kind === 'user' && !takesUpLast) questions.push({ text: content, askedOn: dayOf(createdAt) });
    // A reply whose question fell outside the limit has no `last` and is dropped.
    if (last && kind === 'assistant' && state === 'completed') last.answer = content;
  }
  return { questions };
}

/** What a thread's next answer follows. */
export async function readConversation(scope: Scope, threadId: string) {
  const latest = await scope.db
    .selectFrom('assistantMessage')
    .select(['kind', 'content', 'state', 'createdAt'])
    .where('threadId', '=', threadId)
    .where('kind', '!=', 'status')
    .orderBy('id', 'desc')
    .limit(MAX_MESSAGES)
    .execute();
  // The newest come first so that the limit cuts off the oldest; pairing needs them oldest first.
  return toConversation(latest.reverse(), scope);
}
