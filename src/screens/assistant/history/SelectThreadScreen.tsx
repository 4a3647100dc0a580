/*
 * Draws earlier chats as a sectioned list, with a button for a new chat above them. The threads
 * handed in are put into sections by date at each render. A press on a row or on the button is
 * passed to the parent by callback, and then the modal is closed. The screen keeps no state of its
 * own, so the marked row follows from threadId alone.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { SectionList } from '@/components/kit/lists/SectionList';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { useNavigation } from '@/navigation/useNavigation';
import { AssistantEventNames } from '@common/constants/analytics';
import type { AssistantScreenValue } from '../AssistantScreenContext';
import { categorizeThreads } from './categorizeThreads';
import { MessageThreadListItem } from './MessageThreadListItem';

export interface SelectThreadScreenProps {
  messageThreads: AssistantScreenValue['messageThreads'];
  onSelectThread: AssistantScreenValue['setThreadId'];
  /**
   * Without it the button still shows, and a press just closes the modal.
   */
  onNewThread?: () => void;
  /** The open one. */
  threadId?: string;
}

/** The member's earlier chats, and the way to a new one. */
export function SelectThreadScreen({ messageThreads, onSelectThread, onNewThread, threadId }: SelectThreadScreenProps) {
  const { dismissModal } = useNavigation();
  // SectionList looks for its rows under data, so threads is renamed, while category rides along
  // for the header. With no threads there are no sections, and what remains is the button and the
  // space at the foot.
  const sections = categorizeThreads(messageThreads).map(({ category, threads }) => ({ category, data: threads }));

  // The parent has the id before the modal is dismissed. Choosing the thread that is already open
  // takes the same path, event included.
  function select(id: string) {
    track(AssistantEventNames.AssistantChatRevisited, { thread_id: id });
    onSelectThread(id);
    dismissModal();
  }

  function startNew() {
    onNewThread?.();
    dismissModal();
  }

  return (
    <Screen>
      <SectionList
        sections={sections}
        keyExtractor={({ id }) => id}
        stickySectionHeadersEnabled={false}
        ListHeaderComponent={
          <QelPressable
            onPress={startNew}
            className="m-default mb-0 min-h-12 flex-row items-center gap-sm rounded-lg bg-background-primary px-default py-sm active:bg-background-secondary web:hover:bg-background-secondary"
          >
            <Icon name="create-new" size={20} />
            <QelText>New chat</QelText>
          </QelPressable>
        }
        renderSectionHeader={({ section }) => (
          <QelText
            role="heading"
            aria-level={2}
            size="xs"
            weight="medium"
            color="secondary"
            className="px-default pt-xl pb-xs"
          >
            {section.category}
          </QelText>
        )}
        renderItem={({ item, index, section }) => (
          <MessageThreadListItem
            messageThread={item}
            onPress={() => select(item.id)}
            isSelected={item.id === threadId}
            isFirst={index === 0}
            isLast={index === section.data.length - 1}
          />
        )}
        ListFooterComponent={<View className="h-3xl" />}
      />
    </Screen>
  );
}
