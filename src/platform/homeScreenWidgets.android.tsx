import { Directory, Paths } from 'expo-file-system';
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

/** Deletes what the home screen was given to show. The next draw of a widget gives it a new picture. */
export function deleteWidgetPictures() {
  const pictures = new Directory(Paths.document, 'widget_images');
  if (pictures.exists) pictures.delete();
}

/** A widget as the home screen would draw it, inside a screen. */
export function WidgetPreview({ tree, width, height }: WidgetPreviewProps) {
  const renderWidget = useCallback(() => tree, [tree]);
  return <AndroidPreview renderWidget={renderWidget} width={width} height={height} />;
}
