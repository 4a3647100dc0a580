import { useDeferredValue, useState, type ReactNode } from 'react';
import { AccessibilityInfo, View, type ScrollViewProps, type ViewProps } from 'react-native';
import Animated, { useAnimatedRef } from 'react-native-reanimated';
import Sortable from 'react-native-sortables';
import { useKeptPlace } from '@/navigation/useKeptPlace';
import { cancelPress } from '@/platform/cancelPress';
import { triggerHaptic } from '@/platform/haptics';
import { useIsHeld } from '../../forms/FormHold';

type DraggableRenderItemInfo<Item> = {
  item: Item;
  /** For the row's `onLongPress`, so that letting go is not taken for a tap. The list lifts a held row by itself. */
  drag: () => void;
  isActive: boolean;
  getIndex: () => number;
};

type DragEndInfo<Item> = { data: Item[]; from: number; to: number };

type Props<Item> = Omit<ScrollViewProps, 'children'> & {
  data: Item[];
  keyExtractor: (item: Item) => string;
  renderItem: (info: DraggableRenderItemInfo<Item>) => ReactNode;
  onDragBegin?: (index: number) => void;
  /** Called for every drop, also where it began. The caller must hand the new order back as `data`. */
  onDragEnd?: (info: DragEndInfo<Item>) => void;
  /** Rows that it refuses cannot be lifted, but still make way for others. */
  canDrag?: (item: Item) => boolean;
  /** How far a finger may stray before its hold counts as a scroll. */
  activationDistance?: number;
  /** Lets a lifted row leave the list at its top and bottom. */
  dragItemOverflow?: boolean;
  ListHeaderComponent?: ReactNode;
  ListFooterComponent?: ReactNode;
  ListEmptyComponent?: ReactNode;
};

/**
 * After this the list lifts a row. Its `onLongPress` comes at the same moment: a touch that is let go between the two would
 * be neither a tap nor a hold.
 */
export const HOLD_MS = 150;

/** Fill a phone's screen. The others follow once these show. */
const FIRST_ROWS = 15;

const MOVE_ACTIONS = [
  { name: 'moveUp', label: 'Move up' },
  { name: 'moveDown', label: 'Move down' },
];
const KEY_STEPS: Record<string, number> = { ArrowUp: -1, ArrowDown: 1 };

const ignoreLongPress = () => undefined;

/** Moves a row without a gesture: Alt with an arrow key, or a screen reader's actions. */
function getMoveProps(moveBy: (step: number) => void): ViewProps {
  return {
    tabIndex: 0,
    accessibilityActions: MOVE_ACTIONS,
    onAccessibilityAction: ({ nativeEvent }) => moveBy(nativeEvent.actionName === 'moveUp' ? -1 : 1),
    onKeyDownCapture: (event) => {
      const step = KEY_STEPS[event.nativeEvent.key];
      if (!step || !event.nativeEvent.altKey) return;
      event.preventDefault();
      moveBy(step);
    },
  };
}

/** A scrolling list whose rows are held and dragged into a new order. It draws all rows: keep it to a few hundred. */
export function DraggableList<Item>({
  data,
  keyExtractor,
  renderItem,
  onDragBegin,
  onDragEnd,
  canDrag,
  activationDistance = 8,
  dragItemOverflow = false,
  ListHeaderComponent,
  ListFooterComponent,
  ListEmptyComponent,
  ...scrollProps
}: Props<Item>) {
  const scrollView = useAnimatedRef<Animated.ScrollView>();
  const [activeKey, setActiveKey] = useState<string>();
  const drawsAll = useDeferredValue(true, false);
  const isHeld = useIsHeld();
  useKeptPlace(() => scrollView.current, { isWhole: true });

  const move = (item: Item, from: number, to: number) => {
    if (to < 0 || to >= data.length) return;
    const reordered = data.filter((_, index) => index !== from);
    reordered.splice(to, 0, item);
    onDragEnd?.({ data: reordered, from, to });
    AccessibilityInfo.announceForAccessibility(`Moved to position ${to + 1} of ${data.length}`);
  };

  const renderRow = ({ item, index }: { item: Item; index: number }) => {
    const isDraggable = !isHeld && (canDrag?.(item) ?? true);
    return (
      <Sortable.Handle mode={isDraggable ? 'draggable' : 'non-draggable'}>
        <View {...(isDraggable && getMoveProps((step) => move(item, index, index + step)))}>
          {renderItem({
            item,
            drag: ignoreLongPress,
            isActive: keyExtractor(item) === activeKey,
            getIndex: () => index,
          })}
        </View>
      </Sortable.Handle>
    );
  };

  return (
    <Animated.ScrollView ref={scrollView} keyboardShouldPersistTaps="handled" {...scrollProps}>
      {ListHeaderComponent}
      {data.length === 0 ? (
        ListEmptyComponent
      ) : (
        <Sortable.Grid
          customHandle
          columns={1}
          data={drawsAll ? data : data.slice(0, FIRST_ROWS)}
          keyExtractor={keyExtractor}
          renderItem={renderRow}
          scrollableRef={scrollView}
          overDrag={dragItemOverflow ? 'vertical' : 'none'}
          dragActivationDelay={HOLD_MS}
          dragActivationFailOffset={activationDistance}
          enableActiveItemSnap={false}
          activeItemScale={1.02}
          inactiveItemOpacity={0.85}
          itemEntering={null}
          itemExiting={null}
          onDragStart={({ key, fromIndex }) => {
            cancelPress();
            triggerHaptic();
            setActiveKey(key);
            onDragBegin?.(fromIndex);
          }}
          onDragEnd={({ data: reordered, fromIndex, toIndex }) => {
            setActiveKey(undefined);
            onDragEnd?.({ data: reordered, from: fromIndex, to: toIndex });
          }}
        />
      )}
      {ListFooterComponent}
    </Animated.ScrollView>
  );
}
