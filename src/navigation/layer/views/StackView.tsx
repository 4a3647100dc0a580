import { useLayoutEffect } from 'react';
import { Platform, View } from 'react-native';
import type { ParamListBase } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackScreenProps } from '@react-navigation/native-stack';
import { endTransition } from '../events';
import { getOptions, useOptions } from '../items';
import { Bar } from './Bar';
import { Host } from './Host';
import { toNativeOptions } from './nativeOptions';
import { backgroundOf, useLayerColor } from './useLayerColor';

const Stack = createNativeStackNavigator();
const IS_WEB = Platform.OS === 'web';
const NO_HEADER = { headerShown: false };

export const transitionListeners = {
  transitionEnd({ data }: { data: { closing: boolean } }) {
    if (!data.closing) endTransition();
  },
};

/** A registered screen on its background colour. */
export function ScreenBody({ id }: { id: string }) {
  const backgroundColor = useLayerColor()(backgroundOf(useOptions(id)));
  return (
    <View className="flex-1" style={{ backgroundColor }}>
      <Host id={id} />
    </View>
  );
}

// The library's header would redraw every scene of the stack at each change of options.
function BrowserScreen({ route }: NativeStackScreenProps<ParamListBase>) {
  return (
    <View className="flex-1">
      <Bar id={route.key} />
      <ScreenBody id={route.key} />
    </View>
  );
}

function PhoneScreen({ route, navigation }: NativeStackScreenProps<ParamListBase>) {
  const color = useLayerColor();
  const options = useOptions(route.key);
  useLayoutEffect(
    () => navigation.setOptions(toNativeOptions(route.key, options, color)),
    [navigation, route.key, options, color],
  );
  return <Host id={route.key} />;
}

/** Every stack has two kinds of route: a registered screen, and a stack that was pushed whole. */
export function StackView() {
  const color = useLayerColor();
  return (
    <Stack.Navigator
      screenListeners={transitionListeners}
      screenOptions={({ route }) => (IS_WEB ? NO_HEADER : toNativeOptions(route.key, getOptions(route.key), color))}
    >
      <Stack.Screen name="screen" component={IS_WEB ? BrowserScreen : PhoneScreen} />
      <Stack.Screen name="nested" component={StackView} options={NO_HEADER} />
    </Stack.Navigator>
  );
}
