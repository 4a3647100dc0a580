import { MAX_QUESTION_LENGTH } from '../../common/rules/limits.ts';
import { attempts } from '../auth/attempts.ts';
import type { Context, Scope } from '../frame/context.ts';
import { MINUTE_MS } from '../frame/dates.ts';
import { optionalText } from '../frame/input.ts';
import { Refusal, tooManyRequests } from '../frame/refusal.ts';
import type { SendMessageInput } from '../generated/resolvers.ts';
import { requireAiFeatures } from '../household/preferences.ts';
import { readProfile } from '../household/profile.ts';
import { writeReply } from './writeReply.ts';
import { addMessage, findThread, updateThread } from './threads.ts';

const MAX_PER_MINUTE = 10;

/** The household has AI on, and this member has accepted the terms. */
async function requireConsent(scope: Scope) {
  await requireAiFeatures(scope);
  if (!(await readProfile(scope)).aiAssistantOptedInAt) {
    throw new Refusal('Please accept the terms of the assistant first.');
  }
}

/** Stores a question. Its reply is a job, which begins once this is on disk. */
export async function sendMessage(context: Context, { threadId, content }: SendMessageInput) {
  const thread = await findThread(context, threadId ?? '');
  await requireConsent(context);
  const text = optionalText(content, 'content', MAX_QUESTION_LENGTH);
  if (!text) throw new Refusal('Please write a message first.');
  if (thread.awaitedId) throw tooManyRequests();
  const count = await attempts(context, `assistant ${context.userId}`, MINUTE_MS).add();
  if (count > MAX_PER_MINUTE) throw tooManyRequests();

  const message = await addMessage(context, thread.id, { kind: 'user', content: text });
  const messageThread = await updateThread(context, thread.id, {
    awaitedId: message.id,
    isBegun: false,
    lastMessageSentAt: message.createdAt,
  });
  await context.schedule(writeReply, { threadId: thread.id, questionId: message.id });
  return { message, messageThread };
}
