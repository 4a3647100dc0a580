import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { OUT_OF_REACH } from './outOfReach';

const DIMMED = { ...OUT_OF_REACH, style: { opacity: 0.5, pointerEvents: 'none' } } as const;

/** While `disabled`, its content is a faint picture that neither fingers, keys nor screen readers reach. */
export function Dimmed({
  disabled,
  className,
  children,
}: PropsWithChildren<{ disabled?: boolean; className?: string }>) {
  return (
    <View className={className} {...(disabled && DIMMED)}>
      {children}
    </View>
  );
}
