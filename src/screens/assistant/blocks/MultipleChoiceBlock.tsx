/*
 * Draws a question as Markdown and, below it, one button for each choice. Pressing a button sends
 * the text of the choice as a message through the screen context, so the block itself keeps no
 * record of what was picked.
 */
import { View } from 'react-native';
import { Markdown } from '@/components/kit/text/Markdown';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TriggerSource } from '@common/generated/graphql';
import { useAssistantScreenContext } from '../AssistantScreenContext';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { useMessageListGroupContext } from '../MessageListGroupContext';
import { MultipleChoiceBlock } from './blockDefinitions';

/** A question with its answers to press, which are gone once the thread has moved on. */
export const MultipleChoiceBlockRenderer = makeBlockRenderer(MultipleChoiceBlock)(function MultipleChoice({
  data: { question, choices },
}) {
  const { sendMessage } = useAssistantScreenContext();
  // The question stays in the thread for good, while the buttons depend on this flag. As soon as
  // the group is no longer the last, they go, and an old question can't be answered a second time.
  const { isLastGroup } = useMessageListGroupContext();

  // The choice serves as label, as message content and as React key, so the choices of one
  // question have to differ from each other.
  return (
    <View className="w-full gap-sm">
      <Markdown>{question}</Markdown>
      {isLastGroup && (
        <View className="flex-row flex-wrap gap-xs">
          {choices.map((choice) => (
            <QelPressable
              key={choice}
              onPress={() => sendMessage({ content: choice, triggerSource: TriggerSource.ASSISTANT })}
              className="min-h-10 max-w-full justify-center rounded-2xl border border-border-primary bg-background-primary px-default py-xs active:bg-background-primary-hover web:hover:bg-background-primary-hover"
            >
              <QelText size="sm" weight="medium">
                {choice}
              </QelText>
            </QelPressable>
          ))}
        </View>
      )}
    </View>
  );
});
