/*
 * Draws any content beside a menu icon and changes the row's look while it is being moved. It
 * keeps no drag state of its own: the parent passes `isDragging`, which turns on the shadow and
 * the top border together. The shadow belongs to the outer animated view, while the caller's
 * `style` goes to the inner one.
 */
import type { PropsWithChildren } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';
import { cn } from '@/theme/classNames';
import { Icon } from '../media/Icon';

type Props = PropsWithChildren<{
  isDragging?: boolean;
  dragIconSide?: 'left' | 'right';
  style?: StyleProp<ViewStyle>;
}>;

/** A row of a `DraggableList`, which lifts it by itself: any content, and a mark that it can be moved. */
export function DraggableRow({ isDragging = false, dragIconSide = 'left', style, children }: Props) {
  // With reduced motion the shadow still comes and goes, but in 0 ms instead of 300.
  const transitionDuration = useReducedMotion() ? 0 : 300;
  return (
    <Animated.View
      style={{
        boxShadow: `0px 4px 8px rgba(0, 0, 0, ${isDragging ? 0.08 : 0})`,
        transitionProperty: 'boxShadow',
        transitionDuration,
        transitionTimingFunction: 'ease-in-out',
      }}
    >
      <View
        className={cn(
          'min-h-14 items-center gap-default border-b border-divider-primary bg-background-primary px-default web:hover:bg-background-primary-hover',
          dragIconSide === 'left' ? 'flex-row' : 'flex-row-reverse',
          isDragging && 'border-t',
        )}
        style={style}
      >
        <Icon name="menu" size={24} color="content.secondary" />
        <View className="flex-1">{children}</View>
      </View>
    </Animated.View>
  );
}
