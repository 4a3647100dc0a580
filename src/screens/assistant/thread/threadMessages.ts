import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { uniqBy } from 'es-toolkit';
import { AssistantResponseState, type Common_GetMessageThreadQuery } from '@common/generated/graphql';
import { isOptimisticId } from './optimisticIds';

export type MessageThread = NonNullable<Common_GetMessageThreadQuery['messageThread']>;
export type Message = NonNullable<MessageThread['messages']>[number];
type UserMessage = Extract<Message, { __typename?: 'UserMessage' }>;
type AssistantMessage = Extract<Message, { __typename?: 'AssistantMessage' }>;

export const isUserMessage = (message: Message) => message.__typename === 'UserMessage';
export const isReply = (message: Message): message is AssistantMessage => message.__typename === 'AssistantMessage';
const isLoadingReply = (message: Message) =>
  isReply(message) && message.assistantResponseState === AssistantResponseState.LOADING;

/** Adds a message that the server has told of. One that is there already stays as it is. */
export const addCreatedMessage = (thread: MessageThread, message: Message): MessageThread => ({
  ...thread,
  messages: uniqBy([...(thread.messages ?? []), message], ({ id }) => id),
});

/** The member's message until the server's copy is there. */
export interface PendingMessage {
  message: UserMessage;
  /** How many messages of the member the thread held before. */
  countBefore: number;
}

export const countUserMessages = (messages: readonly Message[]) => messages.filter(isUserMessage).length;

export const addPendingMessage = (messages: readonly Message[], pending: PendingMessage | undefined) =>
  pending && countUserMessages(messages) <= pending.countBefore ? [...messages, pending.message] : messages;

/** Whether the last question has its reply, in whatever state that ended. */
export function isAnswered(messages: readonly Message[]) {
  const last = messages.findLast(({ __typename }) => __typename !== 'AssistantStatusMessage');
  return last !== undefined && isReply(last) && !isLoadingReply(last);
}

/** The messages that the open thread shows, and whether it waits for a reply. */
export function filterAssistantMessagesForThread({
  unfilteredMessages,
  threadId,
  isOptimisticallyCancelled,
  hasOutstandingAssistantRequestsFromBackend = false,
}: {
  unfilteredMessages: readonly Message[];
  threadId: string | undefined;
  isOptimisticallyCancelled: boolean;
  hasOutstandingAssistantRequestsFromBackend?: boolean | null;
}) {
  const lastQuestion = unfilteredMessages.findLastIndex(isUserMessage);
  const messages = unfilteredMessages
    // A question follows only a reply that has ended, even if the news of its stop was lost.
    .map((message, index) =>
      isLoadingReply(message) && (isOptimisticallyCancelled || index < lastQuestion)
        ? { ...message, assistantResponseState: AssistantResponseState.CANCELLED }
        : message,
    )
    // What was sent before the thread had its id stays.
    .filter(
      (message) => message.threadId === threadId || (!isOptimisticId(threadId) && isOptimisticId(message.threadId)),
    );
  return {
    messages,
    hasOutstandingAssistantRequests:
      Boolean(hasOutstandingAssistantRequestsFromBackend) && !isOptimisticallyCancelled && !isAnswered(messages),
  };
}

/** What the member asked before a reply that failed, if that reply is the last message. */
export function getQuestionToRetry(messages: readonly Message[]) {
  const last = messages.at(-1);
  const hasFailed =
    last?.__typename === 'AssistantMessage' && last.assistantResponseState === AssistantResponseState.ERROR;
  return hasFailed ? (messages.findLast(isUserMessage)?.content ?? undefined) : undefined;
}

export const isThreadNotFoundError = (error: unknown) =>
  CombinedGraphQLErrors.is(error) && error.errors.some(({ message }) => message.toLowerCase().includes('not found'));
