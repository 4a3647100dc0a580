import type { ComponentRef, Ref } from 'react';
import { ScrollView as NativeScrollView, type ScrollViewProps as NativeScrollViewProps } from 'react-native';
import type { Theme } from '@/theme/Theme';
import { spacePx, staticTheme } from '@/theme/tokens';

const SIDE_PADDINGS = { ...staticTheme.spacing, ...spacePx };

export type ScrollViewProps = NativeScrollViewProps & {
  /** Turn it off where the screen keeps clear of the keyboard by itself. */
  avoidKeyboard?: boolean;
  sidePadding?: keyof Theme['spacing'] | keyof typeof spacePx;
  ref?: Ref<ComponentRef<typeof NativeScrollView>>;
};

export function ScrollView({ avoidKeyboard = true, sidePadding, contentContainerStyle, ...props }: ScrollViewProps) {
  return (
    <NativeScrollView
      automaticallyAdjustKeyboardInsets={avoidKeyboard}
      keyboardShouldPersistTaps="handled"
      {...props}
      contentContainerStyle={[
        sidePadding && { paddingHorizontal: parseInt(String(SIDE_PADDINGS[sidePadding]), 10) },
        contentContainerStyle,
      ]}
    />
  );
}
