import { useLayoutEffect } from 'react';
import { Platform, View } from 'react-native';
import { useNavigationState } from '@react-navigation/native';
import type { NativeStackNavigationOptions, NativeStackScreenProps } from '@react-navigation/native-stack';
import { isAndroid, isTablet } from '@/platform/device';
import { layer } from '../commands';
import { readTree } from '../container';
import { getOptions, isChanged, useLayerValue } from '../items';
import { frontOf, pathTo, screensOf, type PageParams } from '../tree';
import type { ModalPresentationStyle, Options } from '../types';
import { useCovered } from './covered';
import { ModalCard } from './ModalCard';
import { NodeView } from './NodeView';

export type PageList = { page: PageParams };
type Props = NativeStackScreenProps<PageList, 'page'>;

function toPresentation(style?: ModalPresentationStyle): NativeStackNavigationOptions['presentation'] {
  if (style === 'fullScreen') return 'fullScreenModal';
  // Android's sheet cannot hold a stack, and an iPhone draws every sheet alike.
  return Platform.OS === 'ios' && Platform.isPad ? (style ?? 'formSheet') : 'modal';
}

const PAGE: NativeStackNavigationOptions = {
  headerShown: false,
  // Tablets turn. iOS knows it from `app.json`, but Android's manifest can't tell the two apart.
  orientation: isAndroid && !isTablet ? 'portrait' : undefined,
};

export function getPageOptions({ route }: Pick<Props, 'route'>): NativeStackNavigationOptions {
  // Without motion, or balances would slide out beside the lock screen.
  if (route.params.isRoot) return { ...PAGE, animation: 'none' };
  if (Platform.OS !== 'web') return { ...PAGE, presentation: toPresentation(route.params.style) };
  // This keeps the pages beneath drawn.
  return { ...PAGE, presentation: 'transparentModal', contentStyle: { backgroundColor: 'transparent' } };
}

const pageOf = (id: string) => pathTo(readTree(), id)[0]?.route;

/** The screen in front within a page speaks for the page. */
const getFrontOptions = (id: string) => getOptions(frontOf(pageOf(id)));

/** Whether a swipe, or a press beside it, closes the page: not while something that was entered there would be lost. */
const canSlipAway = (id: string) =>
  getFrontOptions(id).modal?.swipeToDismiss !== false && !screensOf(pageOf(id)).some(isChanged);

const getLabel = ({ modal, topBar }: Options) => modal?.label ?? topBar?.title?.text;

function PhonePage({ route, navigation }: Props) {
  const gestureEnabled = useLayerValue(() => canSlipAway(route.params.id));
  useLayoutEffect(() => navigation.setOptions({ gestureEnabled }), [navigation, gestureEnabled]);
  return <NodeView id={route.params.id} />;
}

function BrowserModal({ id, style }: PageParams) {
  const label = useLayerValue(() => getLabel(getFrontOptions(id)));
  const height = useLayerValue(() => getFrontOptions(id).modal?.height);

  return (
    <ModalCard
      id={id}
      label={label}
      presentation={style}
      height={height}
      onPressOutside={() => canSlipAway(id) && layer.dismissModal(id)}
    >
      <NodeView id={id} />
    </ModalCard>
  );
}

function BrowserPage({ route }: Props) {
  const reach = useCovered(useNavigationState(({ routes }) => routes.at(-1)?.key !== route.key));
  return (
    <View className="flex-1" {...reach}>
      {route.params.isRoot ? <NodeView id={route.params.id} /> : <BrowserModal {...route.params} />}
    </View>
  );
}

/** The root or one modal. */
export const Page = Platform.OS === 'web' ? BrowserPage : PhonePage;
