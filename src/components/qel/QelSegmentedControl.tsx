/*
 * Draws a row of radio options with a highlight behind the chosen one. The root holds the current
 * value and a map from each item's value to its measured layout, and shares the value, a select
 * function and a report function through a context. Items report their layout after they are
 * measured and call select when pressed; the root then looks up the layout of the current value
 * and moves the highlight there. The values must differ from one another, because they are the
 * keys of that map. Items must also be direct children of the row, since a layout is measured from
 * the parent.
 */
import { useCallback, useEffect, useState, type ComponentProps, type ReactNode } from 'react';
import type { LayoutRectangle } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';
import { arrowKeyProps } from '@/platform/inputProps';
import { tv } from '@/theme/classNames';
import { colorizeIcon } from './compound/colorizeIcon';
import { createPartContext } from './compound/createPartContext';
import { QelPressable } from './QelPressable';
import { QelText } from './QelText';
import { QelView } from './QelView';
import { useControllableState } from './compound/useControllableState';

const SLIDE_MS = 200;

/**
 * The highlight is taken out of the flow and pinned to the top left corner, which lets it move
 * without pushing the items. The `z-10` keeps the items' labels above it, whatever the variant.
 */
const segmentedControl = tv({
  slots: {
    root: 'flex-row items-center gap-2xs self-start',
    indicator: 'absolute top-0 left-0 rounded-pill',
    item: 'z-10 flex-row items-center justify-center gap-2xs rounded-pill px-default py-xs',
  },
  variants: {
    variant: {
      pill: { indicator: 'bg-background-tertiary' },
      track: { root: 'rounded-pill bg-background-tertiary p-3xs', indicator: 'bg-background-primary shadow-sm' },
    },
    // Items that share the width need no padding to set their size, and long labels need the room.
    fitContent: { false: { root: 'self-stretch', item: 'flex-1 px-2xs' }, true: { item: 'flex-none' } },
    disabled: { true: { item: 'opacity-50' }, false: { item: 'active:opacity-70 web:hover:bg-content-secondary/10' } },
  },
});

/**
 * Values are `unknown` here because one context serves controls of every value type. Items compare
 * them with `===`, so an object as a value has to be the same object each time, not an equal copy.
 */
const [ControlContext, useControl] = createPartContext<{
  fitContent: boolean;
  disabled: boolean;
  current: unknown;
  select(value: unknown): void;
  reportLayout(value: unknown, layout: LayoutRectangle | undefined): void;
}>('QelSegmentedControl.Item must be used within an QelSegmentedControl.');

export type QelSegmentedControlProps<Value> = ComponentProps<typeof QelView> & {
  variant?: 'pill' | 'track';
  /** Hug the items instead of spanning the container. */
  fitContent?: boolean;
  value?: Value;
  defaultValue?: Value;
  onValueChange?: (value: Value) => void;
  /** The options, when there are no `Item` children. */
  items?: readonly { value: Value; label: ReactNode; icon?: ReactNode; disabled?: boolean }[];
  disabled?: boolean;
};

type ItemProps = Omit<ComponentProps<typeof QelPressable>, 'children' | 'onPress' | 'onLayout'> & {
  value: unknown;
  icon?: ReactNode;
  children?: ReactNode;
};

/**
 * Starts at the row's corner and is moved by the item's own offset: an item at x 80 with a width
 * of 100 gives a shift of 80 and a width of 100. Position and width glide, while a change of
 * height applies at once. It lets touches through to what lies beneath, and with reduced motion it
 * jumps instead of sliding.
 */
function Indicator({ layout: { x, y, width, height }, className }: { layout: LayoutRectangle; className: string }) {
  const reducedMotion = useReducedMotion();
  return (
    <Animated.View
      className={className}
      style={{
        width,
        height,
        transform: [{ translateX: x }, { translateY: y }],
        pointerEvents: 'none',
        transitionProperty: ['transform', 'width'],
        transitionDuration: reducedMotion ? 0 : SLIDE_MS,
        transitionTimingFunction: 'ease-out',
      }}
    />
  );
}

/**
 * The remaining props are spread last, so a caller may replace the role or the checked state.
 * `onPress` and `onLayout` are left out of the item's type because the control depends on both. A
 * plain string becomes a text that follows the checked color; any other child is drawn as it is
 * and must color itself.
 */
function QelSegmentedControlItem({ value, icon, disabled, className, children, ...props }: ItemProps) {
  const { current, select, reportLayout, fitContent, ...control } = useControl();
  const [layout, setLayout] = useState<LayoutRectangle>();
  const checked = current === value;
  // The control's own flag wins: an item can't stay enabled inside a disabled control.
  const isDisabled = Boolean(disabled) || control.disabled;
  const color = checked ? 'primary' : 'secondary';

  // The cleanup withdraws the layout when the item goes away or changes its value, so that the
  // highlight never rests on an item that is gone. When only the layout changes, the withdrawal
  // and the new report run one after the other and reach the screen together.
  useEffect(() => {
    reportLayout(value, layout);
    return () => reportLayout(value, undefined);
  }, [reportLayout, value, layout]);

  return (
    <QelPressable
      role="radio"
      aria-checked={checked}
      disabled={isDisabled}
      onPress={() => select(value)}
      // A covered screen reports empty layouts in the browser; the indicator must not slide in from those.
      onLayout={({ nativeEvent }) => nativeEvent.layout.width > 0 && setLayout(nativeEvent.layout)}
      className={segmentedControl({ fitContent, disabled: isDisabled }).item({ className })}
      {...props}
    >
      {colorizeIcon(icon, `content.${color}`)}
      {typeof children === 'string' ? (
        <QelText size="sm" weight="medium" color={color} numberOfLines={1} className="shrink">
          {children}
        </QelText>
      ) : (
        children
      )}
    </QelPressable>
  );
}

function QelSegmentedControlRoot<Value>({
  variant = 'pill',
  fitContent = false,
  value,
  defaultValue,
  onValueChange,
  items,
  disabled = false,
  className,
  children,
  ...props
}: QelSegmentedControlProps<Value>) {
  const [current, setCurrent] = useControllableState<Value | undefined, Value>(value, defaultValue, onValueChange);
  const [layouts, setLayouts] = useState(() => new Map<unknown, LayoutRectangle | undefined>());
  // Has to keep the same identity between renders. The items' effect depends on it, and a report
  // can render the root again, so a new function each time would run that effect over and over.
  // Returning the known map when nothing changed, as in the first report of `undefined`, also
  // spares a render.
  const reportLayout = useCallback(
    (item: unknown, layout: LayoutRectangle | undefined) =>
      setLayouts((known) => (known.get(item) === layout ? known : new Map(known).set(item, layout))),
    [],
  );
  // Pressing the option that is already chosen does nothing, so a choice can be moved but not
  // cleared.
  const select = (next: Value) => {
    if (next !== current) setCurrent(next);
  };
  const slots = segmentedControl({ variant, fitContent });
  // Undefined until the chosen item has been measured, or when no item has the current value; the
  // highlight is left out then. It first appears in place, without sliding in from the corner.
  const currentLayout = layouts.get(current);

  return (
    <ControlContext value={{ fitContent, disabled, current, select, reportLayout }}>
      <QelView role="radiogroup" className={slots.root({ className })} {...arrowKeyProps} {...props}>
        {currentLayout && <Indicator layout={currentLayout} className={slots.indicator()} />}
        {children ??
          items?.map(({ label, ...item }) => (
            <QelSegmentedControlItem key={String(item.value)} {...item}>
              {label}
            </QelSegmentedControlItem>
          ))}
      </QelView>
    </ControlContext>
  );
}

/** A row of options of which one is chosen, with a highlight that slides to it. */
export const QelSegmentedControl = Object.assign(QelSegmentedControlRoot, {
  Root: QelSegmentedControlRoot,
  Item: QelSegmentedControlItem,
});
