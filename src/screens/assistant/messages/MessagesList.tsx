/*
 * Draws the chat as an inverted FlatList, where index 0 is the newest group and offset 0 is the
 * bottom. A saved place is scrolled to while the list is still transparent, and only after that is
 * the list shown and its place reported. From then on, scrolling tells the parent whether the
 * newest end is out of sight and which group is being read.
 */
import { useImperativeHandle, useMemo, useRef, useState } from 'react';
import { FlatList, StyleSheet, View, type FlatListProps } from 'react-native';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { groupMessages, type MessageGroup } from './groupMessages';
import { MessageListGroup } from './MessageListGroup';
import { END_PX, type MessagesListProps } from './messagesListTypes';

/**
 * The share is that of the row and not of the screen: a row counts once half of it shows.
 */
const VISIBLE = { itemVisiblePercentThreshold: 50 };
// Whoever reads further up stays there when a message comes.
const KEEP_PLACE = { minIndexForVisible: 0, autoscrollToTopThreshold: END_PX };

/** The conversation, with its newest end at the bottom. */
export function MessagesList(props: MessagesListProps) {
  const { messages, header, footer, initialIndex, onIndexChange, onScrolledAwayChange, ref } = props;
  // Grouping needs the messages oldest first, since each is compared with the group before it, so
  // the order is turned only afterwards.
  const groups = useMemo(() => groupMessages(messages).toReversed(), [messages]);
  const list = useRef<FlatList<MessageGroup>>(null);
  useImperativeHandle(ref, () => {
    // Both handles do the same here, unlike in the web list, which keeps the question in sight
    // while its answer grows.
    const scrollToEnd = () => list.current?.scrollToOffset({ offset: 0 });
    return { scrollToEnd, followAnswer: scrollToEnd };
  }, []);

  // Rows are measured as they are drawn, so the place is looked for until it is there.
  const [isPlaced, setIsPlaced] = useState(initialIndex <= 0 || initialIndex >= groups.length);
  // Called when the content changes size, and does its work once. With 5 groups, a saved index of
  // 1 to 4 is scrolled to, while 0 or 5 counts as placed from the start and leaves the list at its
  // newest end.
  function findPlace() {
    if (isPlaced) return;
    list.current?.scrollToIndex({ index: initialIndex, animated: false });
    setIsPlaced(true);
  }

  const saveIndex: FlatListProps<MessageGroup>['onViewableItemsChanged'] = useStableCallback(({ viewableItems }) => {
    // Rows come newest first, so the first one in view is the nearest to the bottom.
    const index = viewableItems[0]?.index;
    // Before the list is placed it stands at its newest end, and saving that would overwrite the
    // place still to be found.
    if (isPlaced && typeof index === 'number') onIndexChange(index);
  });

  // Keys are counted from the oldest group, so a new one doesn't shift the rest: 3 groups have the
  // keys 3, 2 and 1, and the next to come gets 4. Counted by index, each row would take over the
  // content of its neighbour.
  return (
    <FlatList
      ref={list}
      inverted
      data={groups}
      keyExtractor={(_, index) => String(groups.length - index)}
      renderItem={({ item, index }) => (
        <View className="px-default">
          <MessageListGroup messages={item} isFirstGroup={index === groups.length - 1} isLastGroup={index === 0} />
        </View>
      )}
      // Both ends are turned over with the list.
      ListHeaderComponent={<View className="px-default pb-default">{footer}</View>}
      ListFooterComponent={<View className="px-default pt-default">{header}</View>}
      style={!isPlaced && styles.unplaced}
      contentContainerStyle={styles.content}
      onContentSizeChange={findPlace}
      onScrollToIndexFailed={({ averageItemLength, index }) => {
        // A row not yet measured can't be scrolled to, so the first jump is an estimate: index 12
        // at an average of 200 gives 2400. That gets the rows around it drawn.
        list.current?.scrollToOffset({ offset: averageItemLength * index, animated: false });
        // A frame later the exact scroll is tried again, now from close by.
        requestAnimationFrame(() => list.current?.scrollToIndex({ index, animated: false }));
      }}
      onScroll={({ nativeEvent }) => onScrolledAwayChange(nativeEvent.contentOffset.y > END_PX)}
      scrollEventThrottle={16}
      onViewableItemsChanged={saveIndex}
      viewabilityConfig={VISIBLE}
      maintainVisibleContentPosition={KEEP_PLACE}
      keyboardDismissMode="interactive"
      keyboardShouldPersistTaps="handled"
    />
  );
}

const styles = StyleSheet.create({
  unplaced: { opacity: 0 },
  // The first messages of a chat stand at the top.
  content: { ...PAGE_COLUMN, flexGrow: 1, justifyContent: 'flex-end' },
});
