import type { PropsWithChildren } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { keepFocusProps } from '@/platform/inputProps';

export type MultiplatformKeyboardAccessoryViewProps = PropsWithChildren<{ style?: StyleProp<ViewStyle> }>;

/** A bar on the lower edge of a screen or an overlay, both of which end where the keyboard begins. */
export function MultiplatformKeyboardAccessoryView({ style, children }: MultiplatformKeyboardAccessoryViewProps) {
  return (
    <View {...keepFocusProps} className="absolute inset-x-0 bottom-0 bg-background-primary shadow-upcast" style={style}>
      {children}
    </View>
  );
}
