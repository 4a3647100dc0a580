import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useMemo, useRef, useState } from 'react';
import { firstErrorWithCode, isOutcomeUnknown } from '@/lib/errors/errors';
import { useQueryAsIs } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useIsAssistantRateLimited } from '@/screens/aiFeatures/useIsAssistantRateLimited';
import {
  Common_CreateThreadMutationDocument,
  Common_GetMessageThreadDocument,
  Common_SendMessageDocument,
  ErrorCode,
  TriggerSource,
} from '@common/generated/graphql';
import { OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import type { OutgoingMessage } from '../AssistantScreenContext';
import { createOptimisticId, isOptimisticId } from './optimisticIds';
import {
  addPendingMessage,
  countUserMessages,
  filterAssistantMessagesForThread,
  getQuestionToRetry,
  isAnswered,
  isThreadNotFoundError,
  type PendingMessage,
} from './threadMessages';
import { ASSISTANT_ORDER_KEY, useCancelResponse } from './useCancelResponse';
import { useLiveThread } from './useLiveThread';
import { useOpenThreadId } from './useOpenThreadId';

const SEND_ERROR = "Your message couldn't be sent. Please try again.";

interface Options {
  /** The household has AI on, and the member has consented. */
  isOn: boolean;
  /** What waits to be asked begins a new chat, whatever was open. */
  startsNewChat: boolean;
  userId: string | undefined;
  onError: (message: string) => void;
  /** Gives back a text that could not be sent. */
  onNotSent: (content: string) => void;
}

/** The open thread: its messages, and all that can be done with it. */
export function useAssistantThread({ isOn, startsNewChat, userId, onError, onNotSent }: Options) {
  const client = useApolloClient();
  const { handleRateLimitError } = useIsAssistantRateLimited();
  const [storedId, storeThreadId] = useOpenThreadId();
  /** Of a thread that the server is still making. */
  const [optimisticId, drawOptimisticId] = useState<string>();
  /** The same at once: the server can answer before the screen is drawn. */
  const placeId = useRef<string>(undefined);
  /** Begun on this screen: the cache has had it from its first message on, and a fetch could only be behind. */
  const [newId, setNewId] = useState<string>();
  const [pending, setPending] = useState<PendingMessage>();
  const isSending = useRef(false);
  /** Counts the chats that were opened. A new one keeps its number when the server gives it its id. */
  const [chatKey, setChatKey] = useState(0);

  const threadId = startsNewChat ? undefined : (optimisticId ?? storedId);
  const query = useQueryAsIs(Common_GetMessageThreadDocument, {
    variables: { threadId: threadId ?? '' },
    skip: !isOn || threadId === undefined || isOptimisticId(threadId),
    fetchPolicy: threadId === newId ? 'cache-first' : 'cache-and-network',
  });
  // While another thread loads, the query still gives the last one.
  const thread = query.data?.messageThread?.id === threadId ? query.data?.messageThread : undefined;

  const { isOptimisticallyCancelled, isStopping, canCancelResponse, cancelResponse, clearOptimisticCancellation } =
    useCancelResponse({ threadId, onError });

  const { messages, hasOutstandingAssistantRequests, isSettled } = useMemo(() => {
    const known = thread?.messages ?? [];
    const unfilteredMessages = addPendingMessage(known, pending);
    // The cache tells of its changes a moment later than the screen is drawn, and until then the thread awaits nothing.
    const isBeingSent = unfilteredMessages.length > known.length;
    const shown = filterAssistantMessagesForThread({
      unfilteredMessages,
      threadId,
      isOptimisticallyCancelled,
      hasOutstandingAssistantRequestsFromBackend: isBeingSent || thread?.hasOutstandingAssistantRequests,
    });
    return { ...shown, isSettled: isAnswered(unfilteredMessages) };
  }, [thread, pending, threadId, isOptimisticallyCancelled]);
  useLiveThread({
    isOn,
    threadId,
    isAwaitingReply: hasOutstandingAssistantRequests,
    // What is fetched while the server still writes would undo the stop.
    isBehind: messages.length > 0 && !hasOutstandingAssistantRequests && !isSettled && !isStopping,
    refetch: query.refetch,
  });

  const setOptimisticId = (id?: string) => {
    placeId.current = id;
    drawOptimisticId(id);
  };

  const setThreadId = useStableCallback((id?: string) => {
    setPending(undefined);
    setOptimisticId(undefined);
    setNewId(undefined);
    setChatKey((key) => key + 1);
    storeThreadId(id);
  });

  // It was deleted elsewhere.
  const isGone = isThreadNotFoundError(query.error);
  useEffect(() => {
    if (isGone) setThreadId(undefined);
  }, [isGone, setThreadId]);

  const createThread = useWrite(Common_CreateThreadMutationDocument);
  const sendToThread = useWrite(Common_SendMessageDocument, {
    orderKey: ASSISTANT_ORDER_KEY,
    context: { skipGlobalRateLimitHandler: true },
  });

  const setOutstanding = (id: string, isOutstanding: boolean) =>
    client.cache.modify({
      id: client.cache.identify({ __typename: 'MessageThread', id }),
      fields: { hasOutstandingAssistantRequests: () => isOutstanding },
    });

  const handleThreadCreated = useStableCallback((id: string, placeholderId: string) => {
    client.writeQuery({
      query: Common_GetMessageThreadDocument,
      variables: { threadId: id },
      data: {
        messageThread: {
          __typename: 'MessageThread',
          id,
          subject: null,
          hasOutstandingAssistantRequests: true,
          messages: [],
        },
      },
    });
    // The member may have opened another thread meanwhile.
    if (placeholderId !== placeId.current) return;
    setNewId(id);
    setOptimisticId(undefined);
    storeThreadId(id);
  });

  async function makeThread(placeholderId: string) {
    const { messageThread } = await createThread({ shouldOmitWelcomeMessage: true });
    if (!messageThread) throw new Error('The server made no thread.');
    handleThreadCreated(messageThread.id, placeholderId);
    return messageThread.id;
  }

  const handleNotSent = useStableCallback((error: unknown, content: string, sentTo: string) => {
    if (sentTo === placeId.current) setOptimisticId(undefined);
    setPending(undefined);
    onNotSent(content);
    const errors = CombinedGraphQLErrors.is(error) ? error.errors : [];
    if (firstErrorWithCode(errors, ErrorCode.TOO_MANY_REQUESTS)) return handleRateLimitError();
    if (isThreadNotFoundError(error)) setThreadId(undefined);
    onError(errors[0]?.message ?? (isOutcomeUnknown(error) ? OUTCOME_UNKNOWN_MESSAGE : SEND_ERROR));
  });

  async function send({ fromRecommendedPrompt = false, triggerSource, ...outgoing }: OutgoingMessage) {
    const content = outgoing.content.trim();
    isSending.current = true;
    clearOptimisticCancellation();

    const sentTo = threadId ?? createOptimisticId();
    if (threadId === undefined) {
      storeThreadId(undefined);
      setOptimisticId(sentTo);
    }
    setPending({
      countBefore: countUserMessages(thread?.messages ?? []),
      message: {
        __typename: 'UserMessage',
        id: createOptimisticId(),
        threadId: sentTo,
        createdAt: new Date().toISOString(),
        content,
        user: userId === undefined ? null : { __typename: 'User', id: userId },
      },
    });

    let id = isOptimisticId(sentTo) ? undefined : sentTo;
    try {
      id ??= await makeThread(sentTo);
      setOutstanding(id, true);
      await sendToThread({ input: { threadId: id, content, fromRecommendedPrompt, triggerSource } });
    } catch (error) {
      if (id) setOutstanding(id, false);
      handleNotSent(error, content, sentTo);
    } finally {
      isSending.current = false;
    }
  }

  const sendMessage = useStableCallback((message: OutgoingMessage) => {
    if (!isOn || isSending.current || hasOutstandingAssistantRequests) return false;
    void send(message);
    return true;
  });

  const questionToRetry = getQuestionToRetry(messages);
  const retry = useStableCallback(() => {
    if (questionToRetry) sendMessage({ content: questionToRetry, triggerSource: TriggerSource.ASSISTANT });
  });

  return {
    threadId,
    chatKey,
    setThreadId,
    subject: thread?.subject,
    messages,
    isLoading: query.isNetworkRequestInFlight && !thread,
    error: thread || isGone ? undefined : query.error,
    refetch: query.refetch,
    isAwaitingReply: hasOutstandingAssistantRequests,
    canCancelResponse,
    cancelResponse,
    sendMessage,
    retryLastErroredMessage: questionToRetry === undefined ? undefined : retry,
  };
}
