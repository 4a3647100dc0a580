import { useRef, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Swipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import Animated, { useAnimatedStyle, type SharedValue } from 'react-native-reanimated';
import { cancelPress, ignoreSecondClick } from '@/platform/cancelPress';
import { useIsScreenReaderOn } from '@/platform/screenReader';
import { Touchable } from '../buttons/Touchable';

export type SwipeActionButton = {
  component: ReactNode;
  width: number;
  backgroundColor: string;
  onPress?: () => void;
  /** Names a button that shows only an icon. */
  accessibilityLabel?: string;
};

export type SwipeActionRowProps = {
  rightButtons: readonly SwipeActionButton[];
  enabled?: boolean;
  onSwipeableOpen?: () => void;
  children?: ReactNode;
};

type ButtonsProps = { buttons: readonly SwipeActionButton[]; open?: () => void; close?: () => void };

function ActionButtons({ buttons, open, close }: ButtonsProps) {
  return buttons.map(({ component, width, backgroundColor, onPress, accessibilityLabel }, index) => (
    <Touchable
      key={index}
      hapticFeedback
      aria-label={accessibilityLabel}
      // The keyboard cannot swipe: reaching a button uncovers it.
      onFocus={open}
      onBlur={close}
      onPress={() => {
        // The next row may move up to where this one was.
        ignoreSecondClick();
        close?.();
        onPress?.();
      }}
      style={[styles.button, { width, backgroundColor }]}
    >
      {component}
    </Touchable>
  ));
}

function ActionStrip({ translation, ...props }: ButtonsProps & { translation: SharedValue<number> }) {
  const totalWidth = props.buttons.reduce((sum, { width }) => sum + width, 0);
  const slideStyle = useAnimatedStyle(() => ({ transform: [{ translateX: translation.get() + totalWidth }] }));

  return (
    <Animated.View style={[styles.strip, slideStyle]}>
      <ActionButtons {...props} />
    </Animated.View>
  );
}

/** A list row that uncovers buttons when it is dragged to the left. */
export function SwipeActionRow({ rightButtons, enabled = true, onSwipeableOpen, children }: SwipeActionRowProps) {
  const row = useRef<SwipeableMethods>(null);
  const canSwipe = enabled && rightButtons.length > 0;
  const isScreenReaderOn = useIsScreenReaderOn();

  // A screen reader keeps swipes for itself, so there the buttons stand beside the row.
  if (isScreenReaderOn) {
    return (
      <View style={styles.strip}>
        <View style={styles.fill}>{children}</View>
        {canSwipe && <ActionButtons buttons={rightButtons} />}
      </View>
    );
  }

  const renderActions = (_progress: SharedValue<number>, translation: SharedValue<number>) => (
    <ActionStrip
      buttons={rightButtons}
      translation={translation}
      // A frame later: the press may remove the row, and closing one that is gone throws. Opening waits too, or the
      // focus going from one button to the next would end with the row closed.
      open={() => requestAnimationFrame(() => row.current?.openRight())}
      close={() => requestAnimationFrame(() => row.current?.close())}
    />
  );

  return (
    <Swipeable
      ref={row}
      enabled={canSwipe}
      overshootRight={false}
      onSwipeableOpenStartDrag={cancelPress}
      onSwipeableCloseStartDrag={cancelPress}
      onSwipeableOpen={onSwipeableOpen}
      renderRightActions={canSwipe ? renderActions : undefined}
    >
      {children}
    </Swipeable>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  strip: { flexDirection: 'row' },
  button: { alignItems: 'center', justifyContent: 'center' },
});
