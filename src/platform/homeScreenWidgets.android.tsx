import { useCallback } from 'react';
import { WidgetPreview as AndroidPreview } from 'react-native-android-widget';
import type { WidgetPreviewProps } from './homeScreenWidgetTypes';

export {
  FlexWidget,
  ListWidget,
  registerWidgetTaskHandler,
  requestWidgetUpdate,
  requestWidgetUpdateById,
  SvgWidget,
  TextWidget,
} from 'react-native-android-widget';

/** A widget as the home screen would draw it, inside a screen. */
export function WidgetPreview({ tree, width, height }: WidgetPreviewProps) {
  const renderWidget = useCallback(() => tree, [tree]);
  return <AndroidPreview renderWidget={renderWidget} width={width} height={height} />;
}
