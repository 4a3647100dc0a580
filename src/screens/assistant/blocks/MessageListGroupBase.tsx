import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';
import {
  FeedbackActions,
  type FeedbackAction,
  type FeedbackOption,
} from '@/screens/aiFeatures/components/FeedbackActions';
import { cn } from '@/theme/classNames';
import type { MessageBlock } from '../components/messageBlocks';
import { useMessageListGroupContext } from '../MessageListGroupContext';
import { MessageBlocksRenderer } from './MessageBlocksRenderer';

type Props = PropsWithChildren<{
  /** The kind of message: the member's stand at the right. */
  type: 'UserMessage' | 'AssistantMessage' | 'AssistantStatusMessage';
  blocks?: readonly MessageBlock[];
  actions?: readonly FeedbackAction[];
  feedbackOptions?: readonly FeedbackOption[];
  /** Below the actions. */
  footer?: ReactNode;
}>;

/** The frame of a run of messages, with the actions that it offers below. */
export function MessageListGroupBase({ type, blocks, actions = [], feedbackOptions, footer, children }: Props) {
  const { isFirstGroup } = useMessageListGroupContext();
  return (
    <View className={cn('w-full gap-xs', !isFirstGroup && 'mt-lg')}>
      <View className={type === 'UserMessage' ? 'ml-18 self-end' : 'w-full'}>
        {blocks && <MessageBlocksRenderer blocks={blocks} type={type} />}
        {children}
      </View>
      {actions.length > 0 && <FeedbackActions actions={actions} feedbackOptions={feedbackOptions} />}
      {footer}
    </View>
  );
}
