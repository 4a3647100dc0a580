/*
 * Places a sheet's content in a rounded panel inside a Screen, and on iOS adds padding to make
 * room for the keyboard. The header appears when there is a title or something for either side;
 * otherwise the children start at the panel's top.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { KeyboardAvoidingView, View, type StyleProp, type ViewStyle } from 'react-native';
import { isIOS } from '@/platform/device';
import { Screen } from './Screen';
import { Text } from './Text';

export type SlideOverModalProps = PropsWithChildren<{
  title?: string;
  headerLeft?: ReactNode;
  headerRight?: ReactNode;
  /**
   * Applied to the rounded panel, not to the Screen around it.
   */
  containerStyle?: StyleProp<ViewStyle>;
}>;

/** The content of a modal route that is a sheet, under a small header. */
export function SlideOverModal({ title, headerLeft, headerRight, containerStyle, children }: SlideOverModalProps) {
  // The side slots are positioned absolutely, so the title stays centred however wide they are;
  // its limit of 60% leaves about 20% on either side. The boolean conversions keep an empty title
  // from being rendered as a bare string inside a View.
  return (
    <Screen>
      <KeyboardAvoidingView behavior="padding" enabled={isIOS} className="flex-1">
        <View className="shrink rounded-t-xl bg-background-primary" style={containerStyle}>
          {Boolean(title || headerLeft || headerRight) && (
            <View className="h-14 flex-row items-center justify-center border-b border-divider-primary px-xl">
              <View className="absolute inset-y-0 left-0 justify-center px-xl">{headerLeft}</View>
              {!!title && (
                <Text
                  role="heading"
                  size="xxsmall"
                  fontStyle="bold"
                  lines={2}
                  style={{ maxWidth: '60%', textAlign: 'center', textTransform: 'uppercase' }}
                >
                  {title}
                </Text>
              )}
              <View className="absolute inset-y-0 right-0 justify-center px-xl">{headerRight}</View>
            </View>
          )}
          {children}
        </View>
      </KeyboardAvoidingView>
    </Screen>
  );
}
