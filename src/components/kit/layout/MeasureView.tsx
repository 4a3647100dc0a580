import { useLayoutEffect, useRef, useState, type ComponentRef, type ReactNode } from 'react';
import { View, type LayoutRectangle, type StyleProp, type ViewStyle } from 'react-native';

const FIELDS = ['x', 'y', 'width', 'height'] as const;

/** Whether two layouts are the same to the nearest point. */
const areLayoutsEquivalent = (a?: LayoutRectangle, b?: LayoutRectangle) =>
  !!a && !!b && FIELDS.every((field) => Math.round(a[field]) === Math.round(b[field]));

type Props = {
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children: (layout: LayoutRectangle | undefined) => ReactNode;
};

/** Hands its own layout to its content, as soon as it is known. */
export function MeasureView({ children, ...props }: Props) {
  const view = useRef<ComponentRef<typeof View>>(null);
  const [layout, setLayout] = useState<LayoutRectangle>();

  // On phones this answers before the first paint, a frame earlier than the layout event.
  useLayoutEffect(() => {
    view.current?.measure((x, y, width, height) => {
      if (width > 0) setLayout((known) => known ?? { x, y, width, height });
    });
  }, []);

  return (
    <View
      ref={view}
      onLayout={({ nativeEvent: { layout: next } }) =>
        setLayout((known) => (areLayoutsEquivalent(known, next) ? known : next))
      }
      {...props}
    >
      {children(layout)}
    </View>
  );
}
