import { use, useLayoutEffect, useRef, useState, type ComponentRef } from 'react';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelView } from '@/components/qel/QelView';
import { cn } from '@/theme/classNames';
import { spacePx } from '@/theme/tokens';
import { ScreenArea } from '../layout/ScreenArea';

const HALF_SPINNER = 10;

/**
 * A spinner for what a screen waits for. It stands in the screen's middle, whatever is above it already, so that it stays
 * where it is from one wait to the next. With a `className` it is that of a part, and in the middle of its own area.
 */
export function LoadingArea({ className }: { className?: string }) {
  const area = useRef<ComponentRef<typeof QelView>>(null);
  const screen = use(ScreenArea);
  const [paddingTop, setPaddingTop] = useState<number>();

  useLayoutEffect(() => {
    const outer = screen?.current;
    if (className || !outer) return;
    area.current?.measureLayout(outer, (_left, top) =>
      outer.measure((_x, _y, _width, height) => setPaddingTop(Math.max(height / 2 - top - HALF_SPINNER, spacePx.xl))),
    );
  }, [screen, className]);

  return (
    <QelView
      ref={area}
      className={cn('grow items-center p-xl', paddingTop === undefined && 'justify-center', className)}
      style={{ paddingTop }}
    >
      <QelSpinner />
    </QelView>
  );
}
