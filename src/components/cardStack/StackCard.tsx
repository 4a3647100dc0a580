/*
 * Draws one card of the stack and carries its decision to the owner. A finished swipe and a call
 * through the ref both end in `leave`, which hands `useCardMotion` the direction and a callback
 * that reports the item to the matching action.
 */
import { useImperativeHandle, type PropsWithChildren, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { OUT_OF_REACH } from '@/components/kit/layout/outOfReach';
import { SwipeableCard } from '@/components/kit/motion/SwipeableCard';
import { SwipeableCardOverlay } from '@/components/kit/motion/SwipeableCardOverlay';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { SwipeAction, SwipeDirection } from './types';
import { useCardMotion } from './useCardMotion';

export type StackCardHandle = {
  /**
   * `callback` names the function of the action that is told: `handler` for a swipe or a confirmed
   * decision, `programmatic` for the other kind.
   */
  leave: (direction: SwipeDirection, callback: 'handler' | 'programmatic') => void;
  settle: () => void;
};

type Props<Item> = PropsWithChildren<{
  ref?: Ref<StackCardHandle>;
  item: Item;
  /**
   * 0 is the top card, and higher numbers lie further behind.
   */
  position: number;
  entersFrom?: SwipeDirection;
  actions: Record<SwipeDirection, SwipeAction<Item>>;
  onThresholdPassed: () => void;
}>;

export function StackCard<Item>({ ref, item, position, actions, children, ...props }: Props<Item>) {
  // An action without this callback is passed over, and the card leaves all the same.
  const report = useStableCallback((direction: SwipeDirection, callback: 'handler' | 'programmatic') =>
    actions[direction][callback]?.(item),
  );
  // `leave` reads `motion`, which is assigned just below, so this must not be called during
  // rendering.
  const onSwiped = useStableCallback((direction: SwipeDirection): void => leave(direction, 'handler'));
  const motion = useCardMotion({ ...props, position, onSwiped });

  function leave(direction: SwipeDirection, callback: 'handler' | 'programmatic') {
    motion.leave(direction, () => report(direction, callback));
  }
  // Without a dependency list the handle is renewed on every render, so it holds the current
  // `leave`.
  useImperativeHandle(ref, () => ({ leave, settle: motion.settle }));

  // Of three cards at positions 0, 1 and 2, just the first gets the swipe overlays; the contents
  // of the other two take no touches.
  const isTop = position === 0;
  return (
    <SwipeableCard {...motion.pan} style={[styles.card, motion.style]}>
      <View style={[StyleSheet.absoluteFill, !isTop && styles.behind]} {...(!isTop && OUT_OF_REACH)}>
        {children}
      </View>
      {isTop && (
        <>
          <SwipeableCardOverlay {...actions.left} textAlign="right" progress={motion.swipeLeftProgress} />
          <SwipeableCardOverlay {...actions.right} textAlign="left" progress={motion.swipeRightProgress} />
        </>
      )}
    </SwipeableCard>
  );
}

const styles = StyleSheet.create({
  // The cards behind show in the 20 points that stay free.
  card: { position: 'absolute', top: 0, left: 0, right: 0, bottom: 20, transformOrigin: 'bottom' },
  behind: { pointerEvents: 'none' },
});
