import { memo } from 'react';
import { View } from 'react-native';
import { AssistantResponseState } from '@common/generated/graphql';
import { AssistantMessageListGroup } from '../blocks/AssistantMessageListGroup';
import { UserMessageListGroup } from '../blocks/UserMessageListGroup';
import { MessageListGroupContextProvider } from '../MessageListGroupContext';
import { isReply, isUserMessage } from '../thread/threadMessages';
import type { MessageGroup } from './groupMessages';

interface Props {
  messages: MessageGroup;
  /** The oldest of the thread. */
  isFirstGroup: boolean;
  /** The newest. */
  isLastGroup: boolean;
}

const isStopped = (messages: MessageGroup) => {
  const reply = messages.findLast(isReply);
  return reply?.assistantResponseState === AssistantResponseState.CANCELLED;
};

/** While a reply grows, the groups are made anew at each update, from the same records where nothing changed. */
const isSame = (previous: Props, next: Props) =>
  previous.isFirstGroup === next.isFirstGroup &&
  previous.isLastGroup === next.isLastGroup &&
  previous.messages.length === next.messages.length &&
  previous.messages.every((message, index) => message === next.messages[index]);

/** A run of messages by one side of the chat. */
export const MessageListGroup = memo(function MessageListGroup({ messages, ...position }: Props) {
  return (
    <MessageListGroupContextProvider {...position} isCancelled={isStopped(messages)}>
      <View>
        {isUserMessage(messages[0]) ? (
          <UserMessageListGroup messages={messages} />
        ) : (
          <AssistantMessageListGroup messages={messages} />
        )}
      </View>
    </MessageListGroupContextProvider>
  );
}, isSame);
