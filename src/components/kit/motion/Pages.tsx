/*
 * Sets its children side by side on a track and moves the track to show one of them. `progress`
 * holds the position in pages, fractions included, and drives both track and dots. A drag writes
 * to it directly; on release `endDrag` passes the landing page to `scrollToPage`, which the keys
 * and the ref use as well. Only there does the active page change.
 */
import { Children, useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewProps, type ViewStyle } from 'react-native';
import { SidewaysDrag } from '@/platform/gestures';
import type { Drag } from '@/platform/gestureTypes';
import Animated, { clamp, Easing, scheduleOnRN, useAnimatedStyle, useSharedValue, withTiming } from '@/platform/motion';
import { OUT_OF_REACH } from '../layout/outOfReach';
import { Pager, type PagerProps } from './Pager';

export type PagesHandle = { activeIndex: number; scrollToPage: (index: number) => void };

type Props = Pick<PagerProps, 'indicatorColor' | 'indicatorOpacity'> & {
  children?: ReactNode;
  /** Called with the new page once a swipe, a key or `scrollToPage` has chosen it. */
  onScrollEnd?: (index: number) => void;
  /**
   * Replaces the dots; it gets the live `progress`, not just the page number.
   */
  renderPager?: (props: PagerProps) => ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
  ref?: Ref<PagesHandle>;
};

const SETTLE = { duration: 300, easing: Easing.out(Easing.cubic) };
/** A fling counts as if the finger had gone on for this long. */
const FLING_SECONDS = 0.2;
const EDGE_RESISTANCE = 0.25;
const KEY_STEPS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1 };

const renderDefaultPager = (props: PagerProps) => <Pager {...props} />;

/** Shows its children one page at a time. It pans rather than scrolls, so that a mouse can drag it too. */
export function Pages({
  children,
  onScrollEnd,
  renderPager = renderDefaultPager,
  containerStyle,
  ref,
  ...indicator
}: Props) {
  const pages = Children.toArray(children);
  // Stays 0 without children, as -1 would turn the range for `clamp` upside down.
  const lastIndex = Math.max(0, pages.length - 1);
  const [activeIndex, setActiveIndex] = useState(0);
  // Kept beside the state so that calls made before the next render already compare with the
  // newest page.
  const latestIndex = useRef(0);
  const width = useSharedValue(0);
  const progress = useSharedValue(0);
  const dragStart = useSharedValue(0);

  const scrollToPage = (wanted: number) => {
    const index = clamp(wanted, 0, lastIndex);
    // Runs even if the page stays the same, because a drag that was too short still has to slide
    // back.
    progress.set(withTiming(index, SETTLE));
    if (index === latestIndex.current) return;
    latestIndex.current = index;
    setActiveIndex(index);
    onScrollEnd?.(index);
  };

  // Without a dependency list the handle is renewed on each render, so its `scrollToPage` knows
  // the current number of pages and the current callback.
  useImperativeHandle(ref, () => ({
    get activeIndex() {
      return latestIndex.current;
    },
    scrollToPage,
  }));

  const startDrag = () => {
    'worklet';
    dragStart.set(progress.get());
  };
  const followDrag = ({ translationX }: Drag) => {
    'worklet';
    // On a width of 400, a drag of 100 to the left adds a quarter of a page.
    const position = dragStart.get() - translationX / width.get();
    const inside = clamp(position, 0, lastIndex);
    // Past either end the track follows at a quarter of the finger's way: a position of -0.4
    // becomes -0.1.
    progress.set(inside + (position - inside) * EDGE_RESISTANCE);
  };
  const endDrag = ({ velocityX }: Drag) => {
    'worklet';
    // Rounded, as a drag can catch the track while it is still settling between two pages.
    const start = Math.round(dragStart.get());
    // At a progress of 0.3 and a width of 400, a fling of 1000 per second to the left adds 0.5,
    // and 0.8 rounds to the next page.
    const landing = Math.round(progress.get() - (velocityX * FLING_SECONDS) / width.get());
    // One swipe turns one page at most, however fast. `scrollToPage` sets React state, so it has
    // to leave the worklet's thread, and it also keeps the result within the pages.
    scheduleOnRN(scrollToPage, clamp(landing, start - 1, start + 1));
  };

  const trackStyle = useAnimatedStyle(() => ({ transform: [{ translateX: -progress.get() * width.get() }] }));

  const turnByKey: ViewProps['onKeyDown'] = ({ nativeEvent, defaultPrevented }) => {
    // Other keys find no step and do nothing.
    const step = KEY_STEPS[nativeEvent.key];
    // A control on the page may have used the key.
    if (step && !defaultPrevented) scrollToPage(activeIndex + step);
  };

  return (
    <View style={[styles.fill, containerStyle]}>
      <SidewaysDrag
        hasWorklets
        startsAfter={10}
        givesUpAfter={20}
        onStart={startDrag}
        onMove={followDrag}
        onEnd={endDrag}
      >
        <View
          role="group"
          aria-label={`Page ${activeIndex + 1} of ${pages.length}`}
          tabIndex={0}
          collapsable={false}
          onKeyDown={turnByKey}
          onLayout={(event) => width.set(event.nativeEvent.layout.width)}
          style={styles.window}
        >
          <Animated.View style={[styles.track, trackStyle]}>
            {pages.map((page, index) => (
              <View key={index} {...(index !== activeIndex && OUT_OF_REACH)} style={styles.page}>
                {page}
              </View>
            ))}
          </Animated.View>
        </View>
      </SidewaysDrag>
      {renderPager({ ...indicator, pages: pages.length, progress })}
    </View>
  );
}

/**
 * Each page keeps the full width of the window and may not shrink, so moving the track by one
 * width lands exactly on the next page.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  window: { flex: 1, overflow: 'hidden' },
  track: { flex: 1, flexDirection: 'row' },
  page: { width: '100%', flexShrink: 0 },
});
