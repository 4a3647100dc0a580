import { isValidElement, useEffect, useRef, useState, type ComponentRef, type ReactNode, type RefObject } from 'react';
import type { StyleProp, View, ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import { createPartContext } from './compound/createPartContext';
import { findCollisions, type Span } from './findCollisions';
import { QelView } from './QelView';
import { flattenFragments } from './compound/slots';

type ViewInstance = ComponentRef<typeof View>;
type BoxProps = { children?: ReactNode; className?: string; style?: StyleProp<ViewStyle> };

export type QelCollisionManagerProps = BoxProps & {
  /** The item that is never hidden. */
  preserve?: 'first' | 'last' | number;
  /** The least distance between two shown items, in points. */
  gap?: number;
};

const [ItemContext, useItem] = createPartContext<{
  rowRef: RefObject<ViewInstance | null>;
  isHidden: boolean;
  /** Points by which the item is pulled back into the row. */
  shift: number;
  report: (span: Span) => void;
}>('QelCollisionManager.Item must be used inside <QelCollisionManager>');

function QelCollisionManagerItem({
  xOffsetFraction = 0,
  className,
  style,
  ...props
}: BoxProps & {
  /** The share of its own width by which a transform shifts the item to the left. */
  xOffsetFraction?: number;
}) {
  const { rowRef, isHidden, shift, report } = useItem();
  const ref = useRef<ViewInstance>(null);

  const measure = () => {
    if (!rowRef.current) return;
    ref.current?.measureLayout(rowRef.current, (x, _y, width) => {
      const start = x - xOffsetFraction * width;
      report({ start, end: start + width });
    });
  };
  // A browser reports no layout for an item that has only moved, so every draw measures again.
  useEffect(measure);

  return (
    <QelView
      ref={ref}
      aria-hidden={isHidden}
      onLayout={measure}
      className={cn('shrink-0', className, isHidden && 'opacity-0')}
      style={[shift > 0 && { transform: [{ translateX: -shift }] }, style]}
      {...props}
    />
  );
}

function QelCollisionManagerRoot({
  preserve = 'first',
  gap = 0,
  className,
  style,
  children,
}: QelCollisionManagerProps) {
  const rowRef = useRef<ViewInstance>(null);
  const [rowWidth, setRowWidth] = useState(Infinity);
  const [spans, setSpans] = useState<Record<number, Span>>({});
  const items = flattenFragments(children).filter(isValidElement);

  const preservedIndex = preserve === 'first' ? 0 : preserve === 'last' ? items.length - 1 : preserve;
  const placed = items.map((_, index) => spans[index]);
  // In a row too narrow for them, items run over its end instead of overlapping: they are pulled back inside.
  const overflow = Math.max(0, (placed.at(-1)?.end ?? 0) - rowWidth);
  const squeezed = placed.map((span, index) => {
    const shift = overflow > 1 ? (overflow * index) / Math.max(1, items.length - 1) : 0;
    return span && { start: span.start - shift, end: span.end - shift, shift };
  });
  const hidden = findCollisions(squeezed, preservedIndex, gap);

  const report = (index: number, span: Span) =>
    setSpans((known) =>
      known[index]?.start === span.start && known[index].end === span.end ? known : { ...known, [index]: span },
    );

  return (
    <QelView
      ref={rowRef}
      className={cn('flex-row', className)}
      style={style}
      onLayout={({ nativeEvent }) => setRowWidth(nativeEvent.layout.width)}
    >
      {items.map((item, index) => (
        <ItemContext
          key={item.key}
          value={{
            rowRef,
            isHidden: hidden.includes(index),
            shift: squeezed[index]?.shift ?? 0,
            report: (span) => report(index, span),
          }}
        >
          {item}
        </ItemContext>
      ))}
    </QelView>
  );
}

/** A row that hides the items which would run into each other. */
export const QelCollisionManager = Object.assign(QelCollisionManagerRoot, {
  Root: QelCollisionManagerRoot,
  Item: QelCollisionManagerItem,
});
