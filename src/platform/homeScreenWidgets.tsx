import { Children, createContext, Fragment, use, type ReactElement, type ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View, type DimensionValue, type TextStyle, type ViewStyle } from 'react-native';
import type {
  RequestWidgetUpdateByIdProps,
  RequestWidgetUpdateProps,
  WidgetTaskHandler,
} from 'react-native-android-widget';
import { SvgXml } from 'react-native-svg';
import { isWeb } from './device';
import type { BoxProps, ListProps, SvgProps, TextProps, WidgetPreviewProps } from './homeScreenWidgetTypes';

// Only Android has these widgets. Elsewhere their trees are drawn with ordinary views, by the rules of Android's layout.
// Their labels are for Android alone, where a widget is one picture: here a screen reader finds the texts themselves.

type Direction = 'row' | 'column';
type ElementStyle = NonNullable<BoxProps['style']>;

const ParentDirection = createContext<Direction>('column');

function toLength(length: ElementStyle['width']): DimensionValue | undefined {
  return typeof length === 'number' ? length : undefined;
}

/** Android gives a weighted element its natural size and a share of what is left; nothing else stretches or shrinks. */
function placeIn(parent: Direction, { width, height, flex, ...style }: ElementStyle): ViewStyle {
  const [along, across] = parent === 'row' ? [width, height] : [height, width];
  const weight = flex ?? (along === 'match_parent' ? 1 : 0);
  return {
    ...(style as ViewStyle),
    width: toLength(width),
    height: toLength(height),
    alignSelf: across === 'match_parent' ? 'stretch' : undefined,
    flexGrow: weight,
    flexShrink: weight,
    flexBasis: 'auto',
  };
}

/** Spread children stand between boxes that take the free space, as they do on the home screen. */
function spread(children: ReturnType<typeof Children.toArray>, justifyContent: ElementStyle['justifyContent']) {
  if (!justifyContent?.startsWith('space-')) return children;
  const isBetween = justifyContent === 'space-between';
  const flexGrow = justifyContent === 'space-around' ? 2 : 1;
  return [
    !isBetween && <View key="start" style={styles.space} />,
    ...children.map((child, index) => (
      <Fragment key={index}>
        {index > 0 && <View style={{ flexGrow }} />}
        {child}
      </Fragment>
    )),
    !isBetween && <View key="end" style={styles.space} />,
  ];
}

export function FlexWidget({ children, style = {} }: BoxProps) {
  const parent = use(ParentDirection);
  const {
    flexDirection = 'column',
    flexGap,
    flexGapColor: _,
    alignItems = 'flex-start',
    justifyContent,
    ...own
  } = style;
  return (
    <View
      style={[
        styles.box,
        placeIn(parent, own),
        { flexDirection, alignItems, gap: flexGap },
        !justifyContent?.startsWith('space-') && { justifyContent },
      ]}
    >
      <ParentDirection value={flexDirection}>
        {spread(Children.toArray(children as ReactNode), justifyContent)}
      </ParentDirection>
    </View>
  );
}

export function ListWidget({ children, style = {} }: ListProps) {
  const parent = use(ParentDirection);
  return (
    <ScrollView
      // In a browser, the arrow keys scroll only what has the focus.
      tabIndex={0}
      style={placeIn(parent, { width: 'match_parent', height: 'match_parent', ...style })}
    >
      <ParentDirection value="column">{children}</ParentDirection>
    </ScrollView>
  );
}

/** In a browser each weight is a face of its own. */
const toFace = (fontWeight: TextStyle['fontWeight'] = '400'): TextStyle =>
  isWeb ? { fontFamily: `var(--font-primary-${Number(fontWeight) >= 500 ? 'medium' : 'book'})` } : { fontWeight };

export function TextWidget({ text, style = {}, maxLines }: TextProps) {
  const parent = use(ParentDirection);
  const { fontWeight, fontSize = 12, color = '#000000', textAlign, ...box } = style;
  return (
    <Text
      numberOfLines={maxLines}
      style={[
        placeIn(parent, box),
        parent === 'row' && styles.textInRow,
        { fontSize, color, textAlign },
        toFace(fontWeight),
      ]}
    >
      {text}
    </Text>
  );
}

export function SvgWidget({ svg, style = {} }: SvgProps) {
  const parent = use(ParentDirection);
  return (
    <View style={placeIn(parent, style)}>
      <SvgXml xml={svg} width="100%" height="100%" />
    </View>
  );
}

/** A widget as the home screen would draw it, inside a screen. */
export function WidgetPreview({ tree, width, height }: WidgetPreviewProps) {
  return <View style={[styles.frame, { width, height }]}>{tree}</View>;
}

const styles = StyleSheet.create({
  box: { minWidth: 0, minHeight: 0 },
  frame: { overflow: 'hidden' },
  space: { flexGrow: 1 },
  textInRow: { flexShrink: 1, minWidth: 0 },
});

// No home screen but Android's asks for a widget, or has one to redraw.

export function checkWidget(_tree: ReactElement) {}

export function deleteWidgetPictures() {}

export function registerWidgetTaskHandler(_handler: WidgetTaskHandler) {}

export function requestWidgetUpdate(_request: RequestWidgetUpdateProps) {
  return Promise.resolve();
}

export function requestWidgetUpdateById({ widgetNotFound }: RequestWidgetUpdateByIdProps) {
  widgetNotFound?.();
  return Promise.resolve();
}
