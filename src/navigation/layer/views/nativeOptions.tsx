import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { PixelRatio } from 'react-native';
import { isAndroid } from '@/platform/device';
import type { LayerColor, Options, TopBarButton } from '../types';
import { BarButtons } from './BarButtons';
import { BarElement } from './Host';
import { backgroundOf } from './useLayerColor';

/** iPhones leave their bars' titles as they are. On Android the system's text size would cut them off. */
const toFixedSize = (size: number | undefined) => size && (isAndroid ? size / PixelRatio.getFontScale() : size);

/** A screen's options in the words of the phones' own stack and bar. */
export function toNativeOptions(
  id: string,
  options: Options,
  color: (color: LayerColor | undefined) => string | undefined,
): NativeStackNavigationOptions {
  const { topBar: bar = {}, layout, popGesture, animations } = options;
  const { text = '', component, alignment, fontFamily, fontSize } = bar.title ?? {};
  const side = (buttons: TopBarButton[] | undefined, tint: LayerColor | undefined) =>
    buttons?.length ? () => <BarButtons buttons={buttons} screenId={id} tint={tint} /> : undefined;

  return {
    title: text,
    headerShown: bar.visible !== false,
    headerTitle: component && (() => <BarElement layout={component} />),
    headerTitleAlign: alignment === 'fill' ? 'left' : 'center',
    headerTitleStyle: { color: color(bar.title?.color), fontFamily, fontSize: toFixedSize(fontSize) },
    headerTintColor: color(bar.backButton?.color),
    headerStyle: { backgroundColor: color(bar.background?.color) },
    headerShadowVisible: !bar.noBorder,
    headerTransparent: bar.drawBehind,
    headerBackVisible: bar.backButton?.visible !== false && !bar.leftButtons,
    headerBackButtonDisplayMode: 'minimal',
    headerBackButtonMenuEnabled: false,
    headerLeft: side(bar.leftButtons, bar.leftButtonColor),
    headerRight: side(bar.rightButtons, bar.rightButtonColor),
    contentStyle: { backgroundColor: color(backgroundOf(options)) },
    gestureEnabled: popGesture !== false,
    animation: animations?.setStackRoot?.enabled === false ? 'none' : undefined,
    orientation: layout?.orientation?.length === 1 ? layout.orientation[0] : undefined,
  };
}
