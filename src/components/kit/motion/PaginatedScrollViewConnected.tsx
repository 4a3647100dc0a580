import { Children, useRef, useState, type ComponentRef } from 'react';
import { ScrollView, View, type ScrollViewProps, type ViewProps } from 'react-native';
import { cancelPress } from '@/platform/cancelPress';
import { PaginationDots } from './PaginationDots';

type Props = ScrollViewProps & {
  itemWidth: number;
  /** Called when another item has become the nearest one. */
  handleSnapToItem?: (index: number) => void;
};

const MOUSE_SWIPE_DISTANCE = 60;

/** Items side by side, one to a page, over a row of dots. */
export function PaginatedScrollViewConnected({ itemWidth, handleSnapToItem, children, ...props }: Props) {
  const items = Children.toArray(children);
  const scrollView = useRef<ComponentRef<typeof ScrollView>>(null);
  const [activeIndex, setActiveIndex] = useState(0);
  const lastSeenIndex = useRef(0);
  const mouseDownX = useRef<number>(undefined);

  const scrollToItem = (index: number) => scrollView.current?.scrollTo({ x: index * itemWidth });

  const followScroll: ScrollViewProps['onScroll'] = ({ nativeEvent }) => {
    if (itemWidth <= 0) return;
    const index = Math.max(0, Math.min(items.length - 1, Math.round(nativeEvent.contentOffset.x / itemWidth)));
    if (index === lastSeenIndex.current) return;
    lastSeenIndex.current = index;
    setActiveIndex(index);
    handleSnapToItem?.(index);
  };

  // Browsers scroll for a finger but not for a mouse drag.
  const mouseSwipe: ViewProps = {
    onPointerDown: ({ nativeEvent }) => {
      mouseDownX.current = nativeEvent.pointerType === 'mouse' ? nativeEvent.pageX : undefined;
    },
    onPointerUp: ({ nativeEvent }) => {
      const distance = (mouseDownX.current ?? nativeEvent.pageX) - nativeEvent.pageX;
      mouseDownX.current = undefined;
      if (Math.abs(distance) <= MOUSE_SWIPE_DISTANCE) return;
      cancelPress();
      scrollToItem(activeIndex + Math.sign(distance));
    },
  };

  return (
    <View {...mouseSwipe} className="select-none">
      <ScrollView
        ref={scrollView}
        horizontal
        pagingEnabled
        disableIntervalMomentum
        decelerationRate={0.9}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        tabIndex={0}
        onScroll={followScroll}
        {...props}
      >
        {items.map((item, index) => (
          <View key={index} style={{ width: itemWidth }}>
            {item}
          </View>
        ))}
      </ScrollView>
      <PaginationDots activeDotIndex={activeIndex} dotsLength={items.length} onPressDot={scrollToItem} />
    </View>
  );
}
