/*
 * Three small notices that take the place of a reply or stand beside it: a block that could not be
 * drawn, a reply that was stopped, and a reply that failed. Two of them are fixed markup with no
 * state. The one for a stopped reply reads its position from the message list group context and
 * sends through the screen context, so it has to be drawn inside both providers.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { InlineLink } from '@/components/kit/text/InlineLink';
import { QelText } from '@/components/qel/QelText';
import { Font } from '@/theme/typography';
import { ASSISTANT } from '@common/copy/assistant';
import { TriggerSource } from '@common/generated/graphql';
import { CONTINUE_RESPONSE_MESSAGE } from '@common/rules/signals';
import { useAssistantScreenContext } from '../AssistantScreenContext';
import { useMessageListGroupContext } from '../MessageListGroupContext';
import { MessageCard } from './MessageCard';

/** Stands in for a block that could not be drawn. */
export function MessageError() {
  return (
    <MessageCard className="flex-row items-center gap-xs p-default">
      <Icon name="alert-triangle" size={16} color="content.danger" />
      <QelText color="danger">Error loading message</QelText>
    </MessageCard>
  );
}

/** Follows what there is of a stopped reply. The newest can be taken up again. */
export function CancelledResponseNotice() {
  const { sendMessage } = useAssistantScreenContext();
  const { isLastGroup } = useMessageListGroupContext();
  // Resuming is an ordinary message with a fixed content, sent the same way as a pressed answer in
  // a multiple choice block. No id of the stopped reply goes with it.
  const resume = () => sendMessage({ content: CONTINUE_RESPONSE_MESSAGE, triggerSource: TriggerSource.ASSISTANT });

  // The word "continue" is drawn in both cases, so the sentence reads the same. Outside the last
  // group it is faded plain text without a press handler, which keeps an older reply from being
  // resumed in the middle of the thread.
  return (
    <View className="w-full flex-row gap-xs rounded-lg border border-border-primary p-sm">
      <Icon name="info" size={16} color="content.secondary" className="pt-3xs" />
      <View className="flex-1">
        <QelText size="sm" weight="medium">
          {ASSISTANT.CANCELLED_RESPONSE_TITLE}
        </QelText>
        <QelText size="sm" color="secondary">
          Ask a new question or{' '}
          {isLastGroup ? (
            <InlineLink size="small" color="content.link" style={Font.medium} onPress={resume}>
              continue
            </InlineLink>
          ) : (
            <QelText size="sm" color="secondary" className="opacity-50">
              continue
            </QelText>
          )}{' '}
          this response.
        </QelText>
      </View>
    </View>
  );
}

/** Stands for a reply that never came. */
export function FailedResponseNotice() {
  return (
    <View className="flex-row items-center gap-xs">
      <Icon name="alert-circle" size={16} color="content.secondary" />
      <QelText size="sm" color="secondary" className="flex-1">
        {ASSISTANT.ERROR_MESSAGE}
      </QelText>
    </View>
  );
}
