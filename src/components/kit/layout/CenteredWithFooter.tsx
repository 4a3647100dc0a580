/*
 * Centres its children in the height the footer leaves free; without a footer, its bottom padding
 * still takes room.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';

export function CenteredWithFooter({ children, footer }: PropsWithChildren<{ footer?: ReactNode }>) {
  return (
    <View className="h-full">
      <View className="flex-1 items-center justify-center">{children}</View>
      <View className="items-center px-xl pb-16">{footer}</View>
    </View>
  );
}
