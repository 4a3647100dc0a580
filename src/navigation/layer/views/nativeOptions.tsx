import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { PixelRatio } from 'react-native';
import { isAndroid } from '@/platform/device';
import type { LayerColor, Options, TopBarButton } from '../types';
import { CloseButton, findWayBack } from './Bar';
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

  // Changes keep a sheet from being pulled down, so it needs a button, on the right as in others if there is room.
  const isClosable = options.modal?.hasChanges && !bar.leftButtons && findWayBack(id, options) === 'close';
  const closeButton = () => <CloseButton id={id} tint={bar.backButton?.color} />;
  const [left, right] = [side(bar.leftButtons, bar.leftButtonColor), side(bar.rightButtons, bar.rightButtonColor)];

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
    headerLeft: isClosable && right ? closeButton : left,
    headerRight: isClosable ? (right ?? closeButton) : right,
    contentStyle: { backgroundColor: color(backgroundOf(options)) },
    gestureEnabled: popGesture !== false,
    animation: animations?.setStackRoot?.enabled === false ? 'none' : undefined,
    orientation: layout?.orientation?.length === 1 ? layout.orientation[0] : undefined,
  };
}
