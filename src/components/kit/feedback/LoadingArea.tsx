import { use, useCallback, useEffect, useRef, useState, type ComponentRef } from 'react';
import { useWindowDimensions } from 'react-native';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelView } from '@/components/qel/QelView';
import { cn } from '@/theme/classNames';
import { spacePx } from '@/theme/tokens';
import { ScreenArea } from '../layout/ScreenArea';

const SPINNER_SIZE = 20;

interface Props {
  className?: string;
  /** The area is the content of an empty list, which is as low as a spinner, and has room below. */
  isInList?: boolean;
}

/**
 * A spinner for what is awaited. Where its area holds the screen's middle, it stands there, whatever is above it already, so
 * that it stays in one place from one wait to the next. Otherwise it is in the middle of its area.
 */
export function LoadingArea({ className, isInList = false }: Props) {
  const area = useRef<ComponentRef<typeof QelView>>(null);
  const screen = use(ScreenArea);
  const [paddingTop, setPaddingTop] = useState<number>();
  const windowHeight = useWindowDimensions().height;
  const placedIn = useRef<number>(undefined);

  const place = useCallback(() => {
    const outer = screen?.current;
    outer?.measure((_x, _y, _outerWidth, outerHeight) => {
      // The spinner's own place may move the area, which is no reason for another one.
      if (outerHeight === placedIn.current) return;
      placedIn.current = outerHeight;
      area.current?.measureLayout(outer, (_left, top, _width, height) => {
        const toMiddle = (outerHeight - SPINNER_SIZE) / 2 - top;
        const isWithin = isInList || toMiddle + SPINNER_SIZE <= height;
        setPaddingTop(toMiddle > spacePx.xl && isWithin ? toMiddle : undefined);
      });
    });
  }, [screen, isInList]);

  // No layout effect: the screen's own ref is set only after those of what is in it.
  useEffect(place, [place, windowHeight]);

  return (
    <QelView
      ref={area}
      // A phone that is turned tells of its new size before the screen has it.
      onLayout={place}
      className={cn('grow items-center p-xl', paddingTop === undefined && 'justify-center', className)}
      style={{ paddingTop }}
    >
      <QelSpinner />
    </QelView>
  );
}
