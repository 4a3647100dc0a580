/*
 * Shows its children as pages with dots after them. The end of a scroll gives its index to
 * `handleTurn`, which moves the dots and tells the parent; a pressed dot goes the other way and
 * asks the pages, through their ref, to scroll.
 */
import { Children, useRef, useState, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Pages, type PagesHandle } from '@/components/kit/motion/Pages';
import { PaginationDots } from '@/components/kit/motion/PaginationDots';

interface Props {
  /** One page each, as wide as the carousel. */
  children: ReactNode;
  /** Gives the height, dots included. */
  style: StyleProp<ViewStyle>;
  handleSnapToItem?: (index: number) => void;
  hidePagination?: boolean;
}

/**
 * The dots are drawn here, so `Pages` gets a pager that draws nothing.
 */
const drawNoPager = () => null;

export function Carousel({ children, style, handleSnapToItem, hidePagination }: Props) {
  const pages = useRef<PagesHandle>(null);
  // Set by `handleTurn` alone: a pressed dot doesn't change it directly.
  const [activeIndex, setActiveIndex] = useState(0);

  function handleTurn(index: number) {
    setActiveIndex(index);
    handleSnapToItem?.(index);
  }

  return (
    <View style={style}>
      <Pages ref={pages} onScrollEnd={handleTurn} renderPager={drawNoPager}>
        {children}
      </Pages>
      {!hidePagination && (
        <PaginationDots
          activeDotIndex={activeIndex}
          dotsLength={Children.toArray(children).length}
          onPressDot={(index) => pages.current?.scrollToPage(index)}
        />
      )}
    </View>
  );
}
