import type { ReactNode } from 'react';
import { View } from 'react-native';

/** Hosts something that only opens over the screen, such as a picker, without taking room or a gap in the layout. */
export function Invisible({ children }: { children?: ReactNode }) {
  return <View className="absolute size-0 overflow-hidden opacity-0">{children}</View>;
}
