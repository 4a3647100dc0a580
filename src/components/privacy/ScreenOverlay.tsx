import type { PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';

import { OUT_OF_REACH } from '@/components/kit/layout/outOfReach';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelView } from '@/components/qel/QelView';
import { useTheme } from '@/theme/useTheme';

export type ScreenOverlayProps = PropsWithChildren<{
  hidden?: boolean;
  onPress?: () => void;
  /** What a screen reader says in place of the covered content. */
  label?: string;
}>;

/** Unless `hidden`, dims its children and takes every press that was meant for them. */
export function ScreenOverlay({ children, hidden = true, onPress, label = 'Not available' }: ScreenOverlayProps) {
  const { color } = useTheme().variables;
  if (hidden) return children;

  return (
    <QelView className="flex-1">
      <QelView className="flex-1" {...OUT_OF_REACH}>
        {children}
      </QelView>
      <QelPressable
        aria-label={onPress && label}
        onPress={onPress}
        className="opacity-50 active:opacity-60"
        style={[StyleSheet.absoluteFill, { backgroundColor: color.background.page }]}
      />
    </QelView>
  );
}
