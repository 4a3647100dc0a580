import { clamp } from 'es-toolkit';
import { Children, useRef, useState, type ComponentRef } from 'react';
import { ScrollView, View, type ScrollViewProps, type ViewProps } from 'react-native';
import { cancelPress } from '@/platform/cancelPress';
import { isWeb } from '@/platform/device';
import { PaginationDots } from './PaginationDots';

type Props = ScrollViewProps & {
  /** Called when another item has become the nearest one. */
  handleSnapToItem?: (index: number) => void;
};

const MOUSE_SWIPE_DISTANCE = 60;

/** Items side by side, each as wide as the view, over a row of dots. */
export function PaginatedScrollViewConnected({ handleSnapToItem, children, ...props }: Props) {
  const items = Children.toArray(children);
  const scrollView = useRef<ComponentRef<typeof ScrollView>>(null);
  const [activeIndex, setActiveIndex] = useState(0);
  const lastSeenIndex = useRef(0);
  const width = useRef(0);
  const mouseDownX = useRef<number>(undefined);

  const scrollToItem = (index: number) => scrollView.current?.scrollTo({ x: index * width.current });

  const followScroll: ScrollViewProps['onScroll'] = ({ nativeEvent }) => {
    const index = clamp(Math.round(nativeEvent.contentOffset.x / width.current), 0, items.length - 1);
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
        // In a browser it would put a box around each page, which is as wide as what is in it.
        pagingEnabled={!isWeb}
        className="web:snap-x web:snap-mandatory"
        disableIntervalMomentum
        decelerationRate={0.9}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        tabIndex={0}
        onLayout={({ nativeEvent }) => (width.current = nativeEvent.layout.width)}
        onScroll={followScroll}
        // Safari turns to another page when pages get their width only after they were drawn.
        contentContainerStyle={{ width: `${items.length * 100}%` }}
        {...props}
      >
        {items.map((item, index) => (
          <View key={index} className="flex-1 web:snap-start">
            {item}
          </View>
        ))}
      </ScrollView>
      <PaginationDots activeDotIndex={activeIndex} dotsLength={items.length} onPressDot={scrollToItem} />
    </View>
  );
}
