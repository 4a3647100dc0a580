import { useCallback, type ReactElement } from 'react';
import { WidgetPreview as AndroidPreview } from 'react-native-android-widget';
import { buildWidgetTree } from 'react-native-android-widget/src/api/build-widget-tree';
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

/** Throws what a part of the tree throws. The package itself calls the parts where nobody can catch it. */
export const checkWidget = (tree: ReactElement) => void buildWidgetTree(tree);

/** A widget as the home screen would draw it, inside a screen. */
export function WidgetPreview({ tree, width, height }: WidgetPreviewProps) {
  const renderWidget = useCallback(() => tree, [tree]);
  return <AndroidPreview renderWidget={renderWidget} width={width} height={height} />;
}
