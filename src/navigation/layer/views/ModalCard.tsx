/*
 * Draws a modal as a card over a backdrop that can be pressed, and lets it fade in while it rises.
 * The window's width and the presentation choose the card's frame; the measured height then tells
 * the pinned bars how much room lies beneath it. The content sits in a focus scope with the role
 * of a dialog.
 */
import { useEffect, useState, type PropsWithChildren } from 'react';
import { Animated, Easing, Pressable, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useReducedMotion } from '@/platform/motion';
import { keepFocusProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { wideWindowPx } from '@/theme/tokens';
import { useTaken } from '../../pinnedBars';
import type { ModalPresentationStyle } from '../types';
import { FocusScope } from './FocusScope';

const ENTRANCE_MS = 180;

const CARD_SIZES: Record<ModalPresentationStyle, ViewStyle> = {
  formSheet: { width: 540, height: 680, maxHeight: '92%' },
  pageSheet: { width: 704, height: '92%', maxHeight: 960 },
  fullScreen: { width: '100%', height: '100%' },
};

/**
 * A full screen ignores the asked height. On a wide window the height replaces the preset's, but
 * the preset's `maxHeight` still caps it: a form sheet that asks for 800 in a page 800 high gets
 * 736. A height of 0 counts as none.
 */
function getFrame(presentation: ModalPresentationStyle, isWide: boolean, height?: number): ViewStyle {
  if (presentation === 'fullScreen') return CARD_SIZES.fullScreen;
  if (isWide) return height ? { ...CARD_SIZES[presentation], height } : CARD_SIZES[presentation];
  // On a narrow window a sheet stands on the bottom edge, and leaves at least a strip of what lies under it.
  return height ? { width: '100%', height, marginTop: 'auto' } : { width: '100%', flex: 1, marginTop: 12 };
}

interface Props {
  id: string;
  label?: string;
  presentation?: ModalPresentationStyle;
  height?: number;
  onPressOutside: () => void;
}

/** A modal in the browser, which has no sheets of its own. */
export function ModalCard(props: PropsWithChildren<Props>) {
  const { id, label, presentation = 'formSheet', height, onPressOutside, children } = props;
  const windowSize = useWindowDimensions();
  const isWide = windowSize.width >= wideWindowPx;
  const isMotionReduced = useReducedMotion();
  // Made once per mount. With reduced motion it starts at its end value, so the timing below has
  // nothing left to move.
  const [entrance] = useState(() => new Animated.Value(isMotionReduced ? 1 : 0));
  const isSheet = presentation !== 'fullScreen';
  const [cardHeight, setCardHeight] = useState(0);
  // Uses the measured height, since `maxHeight` may have shrunk the card. In a window 900 high, a
  // centred card of 680 leaves (900 - 680) / 2 = 110 beneath it. Before the first layout, and on
  // narrow windows, it is 0.
  useTaken('bottom', id, isWide && cardHeight > 0 ? (windowSize.height - cardHeight) / 2 : 0);

  useEffect(() => {
    const easing = Easing.out(Easing.cubic);
    // The native driver can't animate `top`, which is a layout property.
    Animated.timing(entrance, { toValue: 1, duration: ENTRANCE_MS, easing, useNativeDriver: false }).start();
  }, [entrance]);

  // `top` rather than a transform, which would become the frame of every fixed element inside.
  const rise = { top: entrance.interpolate({ inputRange: [0, 1], outputRange: [24, 0] }) };
  return (
    <Animated.View style={[styles.page, { opacity: entrance }]}>
      <Pressable
        aria-hidden
        tabIndex={-1}
        {...keepFocusProps}
        onPress={onPressOutside}
        style={[StyleSheet.absoluteFill, styles.backdrop]}
      >
        <View className="flex-1 bg-overlay-backdrop" />
      </Pressable>
      <Animated.View
        onLayout={({ nativeEvent }) => setCardHeight(nativeEvent.layout.height)}
        style={[getFrame(presentation, isWide, height), rise]}
      >
        <FocusScope
          role="dialog"
          aria-modal
          aria-label={label}
          className={cn(
            'flex-1 overflow-hidden bg-background-page',
            isSheet && (isWide ? 'rounded-xl shadow-lg ring-1 ring-divider-primary' : 'rounded-t-xl'),
          )}
        >
          {children}
        </FocusScope>
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  backdrop: { cursor: 'auto' },
});
