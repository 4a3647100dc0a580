/*
 * Joins the message list to the store and gives it its two ends. The saved reading place is read
 * at mount and handed down, and later changes of it are dispatched back. A date stands over the
 * oldest message, and a cursor under the newest while a reply is awaited.
 */
import { useEffect, useState, type Ref } from 'react';
import { View } from 'react-native';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useDispatch, useStore } from '@/state/hooks';
import { getAssistantState } from '@/state/persistentUi/selectors';
import { saveScrollIndex } from '@/state/persistentUi/slice';
import { AssistantCursor } from '../blocks/AssistantCursor';
import { AssistantMessageDate } from '../blocks/AssistantMessageDate';
import { isUserMessage, type Message } from '../thread/threadMessages';
import { MessagesList } from './MessagesList';
import type { MessagesListHandle } from './messagesListTypes';

interface Props {
  messages: readonly Message[];
  isAwaitingReply: boolean;
  onScrolledAwayChange: (isAway: boolean) => void;
  ref: Ref<MessagesListHandle>;
}

/** The messages of one chat, where the member left off reading it. */
export function ChatMessages({ messages, isAwaitingReply, onScrolledAwayChange, ref }: Props) {
  const dispatch = useDispatch();
  const store = useStore();
  // Read once and without subscribing, as the list itself keeps changing the stored value while it
  // is scrolled. With nothing saved, 0 means the newest end.
  const [initialIndex] = useState(() => getAssistantState(store.getState()).scrollIndex ?? 0);
  const saveIndex = useStableCallback((index: number) => dispatch(saveScrollIndex(index)));
  const last = messages.at(-1);
  // On unmount the parent would otherwise keep the last value of a list that is gone. The cleanup
  // also runs when the callback changes, so the parent should pass a stable one.
  useEffect(() => () => onScrolledAwayChange(false), [onScrolledAwayChange]);

  // The cursor goes as soon as the newest message is no longer the member's own, even if
  // isAwaitingReply is still true.
  return (
    <MessagesList
      ref={ref}
      messages={messages}
      header={<AssistantMessageDate timestamp={messages[0]?.createdAt} />}
      footer={
        isAwaitingReply &&
        last &&
        isUserMessage(last) && (
          <View className="pt-lg">
            <AssistantCursor />
          </View>
        )
      }
      initialIndex={initialIndex}
      onIndexChange={saveIndex}
      onScrolledAwayChange={onScrolledAwayChange}
    />
  );
}
