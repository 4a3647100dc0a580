import { debounce } from 'es-toolkit';
import {
  startTransition,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  type ComponentRef,
} from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { isUserMessage } from '../thread/threadMessages';
import { groupMessages } from './groupMessages';
import { MessageListGroup } from './MessageListGroup';
import { END_PX, type MessagesListProps } from './messagesListTypes';

/** Few at a time, since an answer may be a chart or a table. */
const GROUPS_AT_ONCE = 6;
/** Further groups are drawn before they are scrolled to. */
const AHEAD_PX = 1200;
/** What shows that a person scrolls by themselves. */
const GESTURES = ['wheel', 'touchmove', 'pointerdown', 'keydown'] as const;

/**
 * The conversation, with its newest end at the bottom. An inverted list would swallow the wheel over what scrolls in it.
 * A column that is laid out from below stays at its end by itself, and its older groups can be added out of sight.
 */
export function MessagesList(props: MessagesListProps) {
  const { messages, header, footer, initialIndex, onIndexChange, onScrolledAwayChange, ref } = props;
  const groups = useMemo(() => groupMessages(messages), [messages]);
  const [drawnCount, setDrawnCount] = useState(initialIndex + GROUPS_AT_ONCE);
  const firstDrawn = Math.max(0, groups.length - drawnCount);
  const isMotionReduced = useReducedMotion();

  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const column = useRef<ComponentRef<typeof View>>(null);
  const getScroller = () => scroller.current?.getScrollableNode() as HTMLElement | undefined;
  const getColumn = () => column.current as unknown as HTMLElement | null;
  /** The newest first. */
  const getRow = (index: number) => getColumn()?.children.item(groups.length - firstDrawn - 1 - index);

  /** A long answer is read from its question on, so that stays in sight while the answer grows below it. */
  const isFollowing = useRef(messages.at(-1)?.__typename === 'UserMessage');
  const followAnswer = useStableCallback(() => {
    const view = getScroller();
    const question = getRow(groups.toReversed().findIndex(([first]) => isUserMessage(first)));
    if (!isFollowing.current || !view || !question) return;
    // Positions count downwards from 0, which is the end.
    const topAtEnd = question.getBoundingClientRect().top - view.getBoundingClientRect().top + view.scrollTop;
    view.scrollTop = Math.min(0, topAtEnd);
  });

  useEffect(() => {
    const view = getScroller();
    const content = getColumn();
    if (!view || !content) return;
    const stopFollowing = () => (isFollowing.current = false);
    for (const gesture of GESTURES) view.addEventListener(gesture, stopFollowing, { passive: true });
    const observer = new ResizeObserver(followAnswer);
    observer.observe(content);
    return () => {
      for (const gesture of GESTURES) view.removeEventListener(gesture, stopFollowing);
      observer.disconnect();
    };
  }, [followAnswer]);

  useImperativeHandle(
    ref,
    () => ({
      scrollToEnd() {
        isFollowing.current = false;
        getScroller()?.scrollTo({ top: 0, behavior: isMotionReduced ? 'auto' : 'smooth' });
      },
      followAnswer: () => (isFollowing.current = true),
    }),
    [isMotionReduced],
  );

  const returnToPlace = useStableCallback(() => {
    const view = getScroller();
    const row = initialIndex > 0 && getRow(initialIndex);
    if (view && row) view.scrollTop = row.getBoundingClientRect().bottom - view.getBoundingClientRect().bottom;
  });
  useLayoutEffect(returnToPlace, [returnToPlace]);

  const saveIndex = useStableCallback(() => {
    const end = getScroller()?.getBoundingClientRect().bottom ?? 0;
    const isHalfInSight = (_: unknown, index: number) => {
      const { top = end, height = 0 } = getRow(index)?.getBoundingClientRect() ?? {};
      return top + height / 2 < end;
    };
    const index = groups.findIndex(isHalfInSight);
    if (index >= 0) onIndexChange(index);
  });
  const [saveIndexAtRest] = useState(() => debounce(saveIndex, 200));
  useEffect(() => saveIndexAtRest.cancel, [saveIndexAtRest]);

  const drawAhead = useStableCallback(() => {
    const view = getScroller();
    if (!view || firstDrawn === 0) return;
    const isNearTop = view.scrollHeight - view.clientHeight + view.scrollTop < AHEAD_PX;
    if (isNearTop) startTransition(() => setDrawnCount(drawnCount + GROUPS_AT_ONCE));
  });
  useEffect(drawAhead, [drawAhead, drawnCount]);

  function handleScroll() {
    onScrolledAwayChange((getScroller()?.scrollTop ?? 0) < -END_PX);
    drawAhead();
    saveIndexAtRest();
  }

  return (
    <ScrollView
      ref={scroller}
      style={styles.fromBelow}
      contentContainerStyle={styles.content}
      onScroll={handleScroll}
      scrollEventThrottle={16}
    >
      {firstDrawn === 0 && header}
      <View ref={column} role="log" aria-label="Chat">
        {groups.slice(firstDrawn).map((group, index) => (
          <MessageListGroup
            // The number stays when the server's copy takes the place of what was sent.
            key={firstDrawn + index}
            messages={group}
            isFirstGroup={firstDrawn + index === 0}
            isLastGroup={firstDrawn + index === groups.length - 1}
          />
        ))}
      </View>
      {footer}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  fromBelow: { flexDirection: 'column-reverse' },
  // The first messages of a chat stand at the top.
  content: { ...PAGE_COLUMN, flexGrow: 1, padding: 16 },
});
