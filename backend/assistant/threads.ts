import type { Scope, Visit } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { optionalText } from '../frame/input.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { MutationCreateMessageThreadArgs } from '../generated/resolvers.ts';
import { tell } from './events.ts';

export type Thread = Row<'assistantThread'>;
export type Message = Row<'assistantMessage'>;

const WELCOME = 'Hi! Ask me anything about your money.';

const selectThreads = ({ db, userId }: Scope) =>
  db.selectFrom('assistantThread').selectAll().where('userId', '=', userId);

/** The member's chats, the latest first. One in which nothing was asked yet isn't worth a line. */
export const listThreads = (scope: Scope) =>
  selectThreads(scope)
    .where('lastMessageSentAt', 'is not', null)
    .orderBy('lastMessageSentAt', 'desc')
    .orderBy('id', 'desc')
    .execute();

/** Another member's chat answers like a deleted one. The app knows both by the words "not found". */
export async function findThread(scope: Scope, id: string) {
  const thread = await selectThreads(scope).where('id', '=', id).executeTakeFirst();
  if (!thread) throw new Refusal('This chat was not found.', { asGraphQlError: true });
  return thread;
}

export const listMessages = ({ db }: Scope, threadId: string) =>
  db.selectFrom('assistantMessage').selectAll().where('threadId', '=', threadId).orderBy('id').execute();

export const readMessage = ({ db }: Scope, id: string) =>
  db.selectFrom('assistantMessage').selectAll().where('id', '=', id).executeTakeFirstOrThrow();

type MessageChanges = Partial<Pick<Message, 'content' | 'contentSubtext' | 'state' | 'suggestedPrompts'>>;

const toColumns = ({ suggestedPrompts, ...values }: MessageChanges) => ({
  ...values,
  ...(suggestedPrompts && { suggestedPrompts: JSON.stringify(suggestedPrompts) }),
});

export async function addMessage(
  scope: Scope & Visit,
  threadId: string,
  { kind, ...values }: MessageChanges & Pick<Message, 'kind'>,
) {
  const id = newId();
  await scope.db
    .insertInto('assistantMessage')
    .values({ id, threadId, kind, createdAt: scope.now().toISOString(), content: '', ...toColumns(values) })
    .execute();
  const message = await readMessage(scope, id);
  tell(scope, 'onMessageCreated', message);
  return message;
}

export async function updateMessage(scope: Scope & Visit, id: string, changes: MessageChanges) {
  await scope.db.updateTable('assistantMessage').set(toColumns(changes)).where('id', '=', id).execute();
  const message = await readMessage(scope, id);
  tell(scope, 'onMessageUpdated', message);
  return message;
}

export async function updateThread(scope: Scope & Visit, id: string, changes: Partial<Thread>) {
  await scope.db.updateTable('assistantThread').set(changes).where('id', '=', id).execute();
  const thread = await findThread(scope, id);
  tell(scope, 'onMessageThreadUpdated', thread);
  return thread;
}

export async function createThread(
  scope: Scope & Visit,
  { agentType, shouldOmitWelcomeMessage }: MutationCreateMessageThreadArgs,
) {
  const id = newId();
  const createdAt = scope.now().toISOString();
  await scope.db
    .insertInto('assistantThread')
    .values({ id, userId: scope.userId, agentType: optionalText(agentType, 'agentType'), createdAt })
    .execute();
  if (!shouldOmitWelcomeMessage) {
    await addMessage(scope, id, { kind: 'assistant', content: WELCOME, state: 'completed' });
  }
  return findThread(scope, id);
}
