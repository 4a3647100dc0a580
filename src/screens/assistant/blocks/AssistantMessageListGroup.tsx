/*
 * Splits the messages of a group into replies and steps and draws them as one answer. The replies
 * become blocks, which also feed the copy action, while the last reply's id ties the ratings to
 * the answer. The steps go to the accordion in the footer. Whether the group is cancelled or still
 * loading decides which of these are offered, and `MessageListGroupBase` lays them out.
 */
import { useMemo, useState } from 'react';
import { getPlainTextFromMarkdown } from '@/components/kit/text/markdown/getPlainTextFromMarkdown';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useTimeoutWhen } from '@/lib/hooks/useTimeoutWhen';
import type { FeedbackAction } from '@/screens/aiFeatures/components/FeedbackActions';
import { AssistantResponseState } from '@common/generated/graphql';
import { useAssistantScreenContext } from '../AssistantScreenContext';
import { getBlocksFromMessages, type MessageBlock } from '../components/messageBlocks';
import { useMessageListGroupContext } from '../MessageListGroupContext';
import type { MessageGroup } from '../messages/groupMessages';
import { StatusAccordion, StatusAccordionSkeleton } from '../reasoning/StatusAccordion';
import { isOptimisticId } from '../thread/optimisticIds';
import { isReply } from '../thread/threadMessages';
import { TextBlock } from './blockDefinitions';
import { copyText } from './copyText';
import { MessageListGroupBase } from './MessageListGroupBase';
import { FailedResponseNotice } from './MessageNotices';
import { useAnswerFeedback } from './useAnswerFeedback';

const COPIED_MS = 2000;

type ProseData = ReturnType<typeof TextBlock.parse>;

/**
 * Offers at most one action, which copies the text blocks and leaves tables and charts out.
 */
function useCopyAnswer(blocks: readonly MessageBlock[]): FeedbackAction[] {
  const [isCopied, setIsCopied] = useState(false);
  useTimeoutWhen(isCopied, COPIED_MS, () => setIsCopied(false));
  const toast = useToast(QelToast, { timeout: COPIED_MS });

  // Block data are not typed by kind; the filter on the type just before is what makes the cast
  // hold.
  const prose = blocks.filter(({ type }) => type === TextBlock.type).map(({ data }) => (data as ProseData).content);
  // This return has to stay below the hooks, which must run in every render. An answer made only
  // of charts has nothing to copy.
  if (prose.length === 0) return [];
  // The check mark and the toast are set in the callback handed to `copyText`, not right after the
  // call.
  const copy = () =>
    void copyText(getPlainTextFromMarkdown(prose.join('\n\n')), () => {
      setIsCopied(true);
      toast.open({ title: 'Copied!', variant: 'success' });
    });
  return [{ icon: isCopied ? 'check' : 'copy', label: 'Copy', onPress: copy }];
}

/** An answer with what can be done with it, and the steps that led to it. */
export function AssistantMessageListGroup({ messages }: { messages: MessageGroup }) {
  const { threadId, reasoningStateRef } = useAssistantScreenContext();
  const { isCancelled, isLastGroup } = useMessageListGroupContext();

  const answers = messages.filter(isReply);
  const steps = messages.filter((message) => message.__typename === 'AssistantStatusMessage');
  // The last step is the current one, and those before it are passed on as completed. Without
  // steps this is undefined.
  const activeStep = steps.at(-1);
  // Undefined until a reply has come. With several replies, the last one is rated for the whole
  // group.
  const messageId = answers.at(-1)?.id;
  const isIn = (state: AssistantResponseState) =>
    answers.some(({ assistantResponseState }) => assistantResponseState === state);
  // Only the newest group can still be waited for.
  const isLoading = isLastGroup && (answers.length === 0 || isIn(AssistantResponseState.LOADING));

  // The filter is repeated here because `answers` is a new array in every render and would defeat
  // the memo.
  const blocks = useMemo(() => getBlocksFromMessages(messages.filter(isReply)), [messages]);
  const copyAction = useCopyAnswer(blocks);
  const { thumbs, reasons } = useAnswerFeedback(threadId, messageId);
  // A failed answer that still has blocks can be rated.
  const canBeRated = !isCancelled && !isLoading && blocks.length > 0;

  // A cancelled group has neither actions nor footer. Otherwise the accordion needs a current step
  // with content; lacking that, a skeleton stands in while loading. An optimistic thread id is
  // withheld from the accordion as undefined.
  return (
    <MessageListGroupBase
      type="AssistantMessage"
      blocks={blocks}
      actions={canBeRated ? [...copyAction, ...thumbs] : []}
      feedbackOptions={reasons}
      footer={
        !isCancelled &&
        (activeStep?.content ? (
          <StatusAccordion
            completedMessages={steps.slice(0, -1)}
            activeMessage={activeStep}
            isLoading={isLoading}
            hasAssistantMessages={answers.length > 0}
            threadId={isOptimisticId(threadId) ? undefined : threadId}
            messageId={messageId}
            reasoningStateRef={reasoningStateRef}
          />
        ) : (
          isLoading && <StatusAccordionSkeleton />
        ))
      }
    >
      {/* The newest failure is told beside its retry. */}
      {isIn(AssistantResponseState.ERROR) && !isLastGroup && <FailedResponseNotice />}
    </MessageListGroupBase>
  );
}
