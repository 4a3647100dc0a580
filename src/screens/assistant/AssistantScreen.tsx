/*
 * Puts the assistant's screen together and decides which of its states a member sees. One query
 * says whether the household allows the assistant, whether the member has consented and which
 * chats exist; only when both permissions hold is the thread hook switched on. The hook supplies
 * the messages and the ways to send, cancel and retry, which reach the bar, the field and the list
 * through the context. An initial message waits in state until the assistant is on, and is then
 * sent once in a new chat.
 */
import { noop } from 'es-toolkit';
import { useEffect, useRef, useState } from 'react';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { Screen } from '@/components/kit/layout/Screen';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useReloadOn } from '@/navigation/useReloadOn';
import { AiOptInCard } from '@/screens/aiFeatures/components/AiOptInCard';
import type { AppScreenSource } from '@common/constants/analytics';
import { ASSISTANT } from '@common/copy/assistant';
import { Common_GetMessageThreadsDocument } from '@common/generated/graphql';
import { AssistantNavBar } from './AssistantNavBar';
import { AssistantScreenProvider, type OutgoingMessage } from './AssistantScreenContext';
import { MessageInputContainer, type MessageInputHandle } from './input/MessageInputContainer';
import { ChatMessages } from './messages/ChatMessages';
import type { MessagesListHandle } from './messages/messagesListTypes';
import { useWarmMarkdown } from './messages/useWarmMarkdown';
import type { ReasoningState } from './reasoning/reasoningState';
import { AssistantDisabledState } from './start/AssistantDisabledState';
import { AssistantEmptyState } from './start/AssistantEmptyState';
import { getTriggerSource } from './start/getTriggerSource';
import { AssistantEmptyStateSkeleton } from './start/Skeletons';
import { useAssistantThread } from './thread/useAssistantThread';

/** Those who consented before it accepted terms that have changed since. */
const AI_ASSISTANT_OPT_IN_CUTOFF_DATE = new Date('2025-12-23T22:57:29.000Z');

export interface AssistantScreenProps {
  source?: AppScreenSource;
  /** Asked on the member's behalf, in a new chat. */
  initialMessage?: string;
}

/** What the member may do here, and their chats. */
function useMember() {
  const { data, isLoadingInitialData, error, refetch } = useQuery(Common_GetMessageThreadsDocument);
  // Consent and the household's switch can change elsewhere, and a reload brings them here.
  useReloadOn(['assistant', 'household'], refetch);
  const optedInAt = data?.me?.profile?.aiAssistantOptedInAt;
  // Without a date the first half is false, and the empty string is never judged. A consent of 1
  // December 2025 is before the cutoff and counts as none, while one of 1 January 2026 counts.
  const hasOptedIn = Boolean(optedInAt) && new Date(optedInAt ?? '') >= AI_ASSISTANT_OPT_IN_CUTOFF_DATE;
  // An error is passed on only while there is no data, so a failed reload leaves a working chat in
  // place. Until data has come, isEnabled and hasOptedIn are false, so isLoading must be looked at
  // first.
  return {
    isLoading: isLoadingInitialData,
    error: data ? undefined : error,
    refetch,
    userId: data?.me?.id,
    messageThreads: data?.messageThreads ?? [],
    isEnabled: data?.householdPreferences?.aiAssistantEnabled ?? false,
    hasOptedIn,
  };
}

/** The member's chat with the assistant. */
export function AssistantScreen({ source, initialMessage }: AssistantScreenProps) {
  useWarmMarkdown();
  const member = useMember();
  const { isEnabled, hasOptedIn, messageThreads } = member;
  const { screenError } = useScreenRetry({ error: member.error, retryFn: member.refetch });
  const isOn = isEnabled && hasOptedIn;

  const toast = useToast(QelToast);
  const input = useRef<MessageInputHandle>(null);
  const list = useRef<MessagesListHandle>(null);
  // A ref, so that writing to it redraws nothing. The bar reads it on closing.
  const reasoningStateRef = useRef<ReasoningState>(null);
  const [isScrolledAway, setIsScrolledAway] = useState(false);
  const [isFirstWelcomeMessage, setIsFirstWelcomeMessage] = useState(false);
  // Takes the prop's value at mounting. Undefined means that nothing is waiting, or that it has
  // been sent.
  const [pendingInitialMessage, setPendingInitialMessage] = useState(initialMessage);

  const thread = useAssistantThread({
    isOn,
    startsNewChat: pendingInitialMessage !== undefined,
    userId: member.userId,
    onError: (title) => toast.open({ variant: 'error', title }),
    // Puts the text back into the field, so the member needn't type it again.
    onNotSent(content) {
      input.current?.restore(content);
      // The household may have switched the assistant off elsewhere.
      member.refetch().catch(noop);
    },
  });
  const { threadId, messages } = thread;

  const sendMessage = useStableCallback((message: OutgoingMessage) => {
    // Before the first message there is no list, and this does nothing.
    list.current?.followAnswer();
    return thread.sendMessage(message);
  });

  // Runs again when isOn changes, so a message that waited for consent goes out as soon as it is
  // given.
  useEffect(() => {
    if (!isOn || pendingInitialMessage === undefined) return;
    // Cleared along with the sending, so that later runs of this effect stop at the check above
    // and don't ask twice.
    setPendingInitialMessage(undefined);
    sendMessage({ content: pendingInitialMessage, triggerSource: getTriggerSource(source) });
  }, [isOn, pendingInitialMessage, source, sendMessage]);

  // The list knows it before the chat has loaded.
  const subject = thread.subject ?? messageThreads.find(({ id }) => id === threadId)?.subject;
  // The order is the loaded thread's subject, then the one from the member's list, then the
  // placeholder.
  const title = subject ?? ASSISTANT.MESSAGE_THREAD_SUBJECT_PLACEHOLDER;

  function drawChat() {
    if (thread.error) return <ErrorScreen screenError={{ onRetry: thread.refetch }} />;
    // A waiting message also shows the skeleton. Without that, the empty state would flash up
    // before the question is sent.
    if (thread.isLoading || pendingInitialMessage !== undefined) return <AssistantEmptyStateSkeleton hasThread />;
    if (messages.length === 0) return <AssistantEmptyState isNewUser={messageThreads.length === 0} />;
    // Another chatKey mounts a new list, so nothing the old one held carries over to the next
    // chat.
    return (
      <ChatMessages
        key={thread.chatKey}
        ref={list}
        messages={messages}
        isAwaitingReply={thread.isAwaitingReply}
        onScrolledAwayChange={setIsScrolledAway}
      />
    );
  }

  function drawContent() {
    // The order matters. Until the query has answered, isEnabled is false, and without the loading
    // check before it every opening would start with the disabled state. Consent is asked for only
    // where the household allows the assistant.
    if (screenError) return <ErrorScreen screenError={screenError} />;
    if (member.isLoading) return <AssistantEmptyStateSkeleton hasThread={threadId !== undefined} />;
    if (!isEnabled) return <AssistantDisabledState source={source} />;
    if (!hasOptedIn) return <AiOptInCard variant="assistant" />;
    // The field stands outside the chat, so it stays mounted, with its text, while the chat
    // changes between skeleton, empty state and list.
    return (
      <>
        {drawChat()}
        <MessageInputContainer
          ref={input}
          showScrollArrow={isScrolledAway && messages.length > 0}
          handleScrollArrowPress={() => list.current?.scrollToEnd()}
        />
      </>
    );
  }

  // Once the member has loaded and the assistant is off, the bar gets no title, so the name of a
  // chat doesn't stay above the disabled state.
  return (
    <AssistantScreenProvider
      {...{ threadId, messageThreads, source, sendMessage, reasoningStateRef }}
      {...{ isFirstWelcomeMessage, setIsFirstWelcomeMessage }}
      setThreadId={thread.setThreadId}
      shouldShowOptInModal={isEnabled && !hasOptedIn}
      showCancelButton={thread.isAwaitingReply && thread.canCancelResponse}
      cancelResponse={thread.cancelResponse}
      retryLastErroredMessage={thread.retryLastErroredMessage}
    >
      <Screen>
        <AssistantNavBar
          title={member.isLoading || isEnabled ? title : undefined}
          isTitleLoading={thread.isLoading && !subject}
        />
        {drawContent()}
      </Screen>
    </AssistantScreenProvider>
  );
}
