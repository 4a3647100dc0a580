import type { ReactElement } from 'react';
import type { FlexWidgetProps, ListWidgetProps, SvgWidgetProps, TextWidgetProps } from 'react-native-android-widget';

export type {
  ColorProp as WidgetColor,
  WidgetInfo,
  WidgetTaskHandlerProps as WidgetTaskEvent,
} from 'react-native-android-widget';

/** The elements that Android draws on the home screen. */
export type BoxProps = FlexWidgetProps;
export type ListProps = ListWidgetProps;
export type SvgProps = SvgWidgetProps & { svg: string };
export type TextProps = TextWidgetProps;

export type WidgetPreviewProps = {
  /** Keep its identity while it shows the same: each new tree is drawn anew. */
  tree: ReactElement;
  width: number;
  height: number;
};
