/*
 * Draws a stack of screens with the native stack navigator, in one of two ways. Phones use the
 * library's header, with options translated for it; a browser gets its own bar inside the scene
 * and keeps covered scenes drawn but out of sight. In both, a route's key is also the id under
 * which the screen's options and component are looked up. A nested route draws `StackView` again.
 */
import { useLayoutEffect, useState, type PropsWithChildren, type ReactElement } from 'react';
import { Platform, View } from 'react-native';
import { useNavigationState, type ParamListBase } from '@react-navigation/native';
import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
  type NativeStackScreenProps,
} from '@react-navigation/native-stack';
import { AboveKeyboard } from '@/platform/AboveKeyboard';
import { cn } from '@/theme/classNames';
import { readTree } from '../container';
import { endTransition, getFrontId } from '../events';
import { getOptions, useLayerValue, useOptions } from '../items';
import { popTarget } from '../tree';
import { Bar } from './Bar';
import { outOfSight } from './covered';
import { FocusScope } from './FocusScope';
import { Host } from './Host';
import { toNativeOptions } from './nativeOptions';
import { backgroundOf, useLayerColor } from './useLayerColor';

const Stack = createNativeStackNavigator();
const IS_WEB = Platform.OS === 'web';
const NO_HEADER = { headerShown: false };
/** The library gives covered screens "display: none", except beneath a transparent one. `outOfSight` hides them instead. */
const BROWSER_SCREEN: NativeStackNavigationOptions = { ...NO_HEADER, presentation: 'transparentModal' };

/**
 * Only a screen that has finished appearing ends the transition; the one that closes reports too,
 * and is passed over.
 */
export const transitionListeners = {
  transitionEnd({ data }: { data: { closing: boolean } }) {
    if (!data.closing) endTransition();
  },
};

/**
 * Only the screen in front makes way for the keyboard, so those beneath it keep their layout.
 */
function Screen({ id }: { id: string }) {
  const isInFront = useLayerValue(() => getFrontId() === id);
  return (
    <AboveKeyboard isActive={isInFront}>
      <Host id={id} />
    </AboveKeyboard>
  );
}

/** A registered screen on its background colour. */
export function ScreenBody({ id }: { id: string }) {
  const backgroundColor = useLayerColor()(backgroundOf(useOptions(id)));
  return (
    <View className="flex-1" style={{ backgroundColor }}>
      <Screen id={id} />
    </View>
  );
}

function BrowserLayout({ routeKey, children }: PropsWithChildren<{ routeKey: string }>) {
  // Covered means not last in its own stack. A modal above the whole stack doesn't count.
  const isCovered = useNavigationState(({ routes }) => routes.at(-1)?.key !== routeKey);
  return <View className={cn('flex-1 bg-background-page', isCovered && outOfSight)}>{children}</View>;
}

const layOutInBrowser = ({ route, children }: { route: { key: string }; children: ReactElement }) => (
  <BrowserLayout routeKey={route.key}>{children}</BrowserLayout>
);

// The library's header would redraw every scene of the stack at each change of options.
function BrowserScreen({ route }: NativeStackScreenProps<ParamListBase>) {
  // Read once, on mounting, so that later changes to the stack can't move the focus. The first
  // screen of a stack doesn't take it; one with something to go back to does.
  const [isPushed] = useState(() => !!popTarget(readTree(), route.key));
  return (
    <FocusScope role="main" isActive={isPushed} className="flex-1">
      <Bar id={route.key} />
      <ScreenBody id={route.key} />
    </FocusScope>
  );
}

function PhoneScreen({ route, navigation }: NativeStackScreenProps<ParamListBase>) {
  const color = useLayerColor();
  const options = useOptions(route.key);
  // `screenOptions` below reads the options without following them. This effect passes on later
  // changes, and does so before painting, so that the header doesn't show the old ones for a
  // frame.
  useLayoutEffect(
    () => navigation.setOptions(toNativeOptions(route.key, options, color)),
    [navigation, route.key, options, color],
  );
  return <Screen id={route.key} />;
}

/** Every stack has two kinds of route: a registered screen, and a stack that was pushed whole. */
export function StackView() {
  // Each nested stack has its own navigator, so the outer one shows no header for it and leaves
  // the bar to the screens inside.
  const color = useLayerColor();
  return (
    <Stack.Navigator
      screenListeners={transitionListeners}
      screenOptions={({ route }) =>
        IS_WEB ? BROWSER_SCREEN : toNativeOptions(route.key, getOptions(route.key), color)
      }
      screenLayout={IS_WEB ? layOutInBrowser : undefined}
    >
      <Stack.Screen name="screen" component={IS_WEB ? BrowserScreen : PhoneScreen} />
      <Stack.Screen name="nested" component={StackView} options={NO_HEADER} />
    </Stack.Navigator>
  );
}
