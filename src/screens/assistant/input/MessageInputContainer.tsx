/*
 * Draws the message field with a button that sends or stops, a notice above it and a disclaimer
 * below. The draft lives here in state, and its trimmed length decides both whether it can go out
 * and what the notice says. The button and the Enter key share one send function, which clears the
 * draft once sendMessage has taken it. A parent can put a text back through the ref.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react';
import { View, type TextInputKeyPressEvent } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { TextInput, type TextInputHandle } from '@/components/forms/TextInput';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { Markdown } from '@/components/kit/text/Markdown';
import { usePinnedBar } from '@/navigation/pinnedBars';
import { useFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { isWeb } from '@/platform/device';
import { hasScreenKeyboard } from '@/platform/keyboard';
import { useIsAssistantRateLimited } from '@/screens/aiFeatures/useIsAssistantRateLimited';
import { cn } from '@/theme/classNames';
import { ASSISTANT } from '@common/copy/assistant';
import { TriggerSource } from '@common/generated/graphql';
import { MAX_QUESTION_LENGTH } from '@common/rules/limits';
import { useAssistantScreenContext } from '../AssistantScreenContext';
import { InputNotice } from './InputNotice';

/**
 * The field grows with its text up to this height.
 */
const MAX_FIELD_HEIGHT = 160;

export interface MessageInputHandle {
  /** Puts a text back that could not be sent. */
  restore: (content: string) => void;
}

interface Props {
  showScrollArrow: boolean;
  handleScrollArrowPress: () => void;
  ref?: Ref<MessageInputHandle>;
}

/**
 * Placed outside the flow, over the container's top edge, so the field doesn't move when the arrow
 * comes or goes.
 */
function ScrollArrow({ onPress }: { onPress: () => void }) {
  return (
    <Touchable
      aria-label="Scroll to the latest message"
      useMinimumArea
      onPress={onPress}
      className="absolute -top-2xl h-9 w-9 items-center justify-center self-center rounded-full border border-border-secondary bg-background-primary shadow-md"
    >
      <Icon name="arrow-down" size={18} color="content.secondary" />
    </Touchable>
  );
}

/** Where the member writes, and what there is to say about it. */
export function MessageInputContainer({ showScrollArrow, handleScrollArrowPress, ref }: Props) {
  const { bottom } = useSafeAreaInsets();
  const { sendMessage, showCancelButton, cancelResponse } = useAssistantScreenContext();
  const { isRateLimited } = useIsAssistantRateLimited();
  const [text, setText] = useState('');
  const input = useRef<TextInputHandle>(null);
  // Where there is a screen keyboard the field waits for a tap, since focus would bring the
  // keyboard up over the conversation.
  useFocusOnAppear(() => !hasScreenKeyboard && input.current?.focus());

  // The updater gets the draft as it is at the time of the call, so the empty dependency list
  // can't make it stale. What comes back goes above anything typed since: restoring "one" over
  // "two" gives both, on two lines.
  useImperativeHandle(
    ref,
    () => ({ restore: (content) => setText((typed) => (typed ? `${content}\n${typed}` : content)) }),
    [],
  );

  // Spaces at either end count neither as a message nor towards the limit: a blank draft has
  // length 0.
  const length = text.trim().length;
  // While showCancelButton is on, the button stops the reply instead of sending. Enter knows
  // nothing of the button, so that state has to block sending here too.
  const canSend = length > 0 && length <= MAX_QUESTION_LENGTH && !isRateLimited && !showCancelButton;

  function send() {
    // Enter gets here even when the button is disabled, hence the check. If sendMessage returns a
    // falsy value, the draft stays as it was.
    if (!canSend || !sendMessage({ content: text, triggerSource: TriggerSource.ASSISTANT })) return;
    setText('');
    // A click on the button takes the focus away in a browser, so it is given back for the next
    // message.
    input.current?.focus();
  }

  function sendOnEnter(event: TextInputKeyPressEvent) {
    // In a browser it is a keyboard event in full.
    const { key, shiftKey, isComposing } = event.nativeEvent as Partial<KeyboardEvent>;
    // A phone's Return key, and Enter while a word is still being put together, belong to the text.
    if (!isWeb || key !== 'Enter' || shiftKey || isComposing) return;
    // Keeps the browser from adding a line break. This comes before send, so Enter alone adds none
    // even when nothing can be sent, while Shift with Enter still does.
    event.preventDefault();
    send();
  }

  // The notice gets the length less the limit: 12 for a text 12 characters too long, and 0 or less
  // for one that fits. The button must stay enabled while showCancelButton is on, although canSend
  // is false then, or the reply could not be stopped.
  return (
    <View
      onLayout={usePinnedBar()}
      className="w-full max-w-page gap-xs self-center px-default pt-xs"
      style={{ paddingBottom: bottom + 8 }}
    >
      {showScrollArrow && <ScrollArrow onPress={handleScrollArrowPress} />}
      <InputNotice excessLength={length - MAX_QUESTION_LENGTH} />
      <View className="field-box flex-row items-end gap-xs rounded-2xl border border-border-primary bg-background-primary py-xs pr-xs pl-default shadow-sm">
        <TextInput
          ref={input}
          aria-label="Message"
          placeholder="Ask anything"
          multiline
          minHeight={0}
          multilineStyleFix={false}
          value={text}
          onChangeText={setText}
          onKeyPress={sendOnEnter}
          className="flex-1 py-xs"
          style={{ maxHeight: MAX_FIELD_HEIGHT }}
        />
        <Touchable
          aria-label={showCancelButton ? 'Stop' : 'Send'}
          useMinimumArea
          hapticFeedback
          disabled={!showCancelButton && !canSend}
          onPress={showCancelButton ? cancelResponse : send}
          className={cn(
            'h-10 w-10 items-center justify-center rounded-full',
            showCancelButton || canSend ? 'bg-background-brand' : 'bg-background-tertiary',
          )}
        >
          {showCancelButton ? (
            <View className="h-3 w-3 rounded-xs bg-content-white" />
          ) : (
            <Icon name="arrow-up" size={20} color={canSend ? 'content.white' : 'content.secondary'} />
          )}
        </Touchable>
      </View>
      <Markdown textSize="xsmall" textAlign="center" textColor="content.secondary" linkGrayUnderline>
        {ASSISTANT.PROMPT_DISCLAIMER}
      </Markdown>
    </View>
  );
}
