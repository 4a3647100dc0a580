/*
 * Draws a React Native view with the classes from the outline hook added after the caller's own;
 * other props pass straight through.
 */
import type { ComponentRef, Ref } from 'react';
import { View, type ViewProps } from 'react-native';
import { cn } from '@/theme/classNames';
import { useOutlineClasses } from '@/theme/outlines';

export type QelViewProps = ViewProps & { ref?: Ref<ComponentRef<typeof View>> };

export function QelView({ className, ...props }: QelViewProps) {
  return <View {...props} className={cn(className, useOutlineClasses())} />;
}
