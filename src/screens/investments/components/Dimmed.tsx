import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

const OUT_OF_REACH = { 'aria-hidden': true, inert: true, style: { opacity: 0.5, pointerEvents: 'none' } } as const;

/** While `disabled`, its content is a faint picture that neither fingers, keys nor screen readers reach. */
export function Dimmed({ disabled, children }: PropsWithChildren<{ disabled?: boolean }>) {
  return <View {...(disabled && OUT_OF_REACH)}>{children}</View>;
}
