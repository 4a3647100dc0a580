import { useEffect, useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react';
import { View } from 'react-native';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { triggerHaptic } from '@/platform/haptics';
import { StackCard, type StackCardHandle } from './StackCard';
import type { CardStackHandle, SwipeAction, SwipeDirection } from './types';

const DRAWN_CARDS = 3;

type Props<Item> = {
  /** The first item is the top card. */
  data: readonly Item[];
  renderCardContent: (card: { item: Item; index: number }) => ReactNode;
  swipeLeftAction: SwipeAction<Item>;
  swipeRightAction: SwipeAction<Item>;
  stackRef?: Ref<CardStackHandle>;
  onActionSwipeThresholdPassed?: () => void;
};

/** One decision for each card: swipe it to the left or to the right. The items and decisions belong to the owner. */
export function SwipeableCardStack<Item extends { id: string }>(props: Props<Item>) {
  const { data, renderCardContent, swipeLeftAction, swipeRightAction, stackRef, onActionSwipeThresholdPassed } = props;
  const actions = { left: swipeLeftAction, right: swipeRightAction };
  const topCard = useRef<StackCardHandle>(null);
  const [undoneFrom, setUndoneFrom] = useState<SwipeDirection>();
  const topId = data[0]?.id;
  // Only the card that was taken back comes in from there, and not what takes the place of a later one.
  useEffect(() => setUndoneFrom(undefined), [topId]);

  useImperativeHandle(stackRef, () => ({
    confirmAction(direction) {
      triggerHaptic();
      topCard.current?.leave(direction, 'handler');
    },
    programmaticAction(direction) {
      triggerHaptic();
      topCard.current?.leave(direction, 'programmatic');
    },
    undoAction(direction) {
      triggerHaptic();
      setUndoneFrom(direction);
      actions[direction].undo?.();
    },
    resetGestureState: () => topCard.current?.settle(),
  }));

  const onThresholdPassed = useStableCallback(() => {
    onActionSwipeThresholdPassed?.();
    triggerHaptic();
  });

  const cards = data.slice(0, DRAWN_CARDS).map((item, index) => (
    <StackCard
      key={item.id}
      ref={index === 0 ? topCard : undefined}
      item={item}
      position={index}
      entersFrom={index === 0 ? undoneFrom : undefined}
      actions={actions}
      onThresholdPassed={onThresholdPassed}
    >
      {renderCardContent({ item, index })}
    </StackCard>
  ));

  return (
    <View className="flex-1 px-sm">
      <View className="flex-1">{cards.reverse()}</View>
    </View>
  );
}
