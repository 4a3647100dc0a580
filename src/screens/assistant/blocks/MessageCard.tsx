import type { PropsWithChildren } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';

type Props = PropsWithChildren<{ className?: string; style?: StyleProp<ViewStyle> }>;

/** The card that a block's data stand on. Its corners clip them. */
export function MessageCard({ className, style, children }: Props) {
  return (
    <View
      className={cn('w-full overflow-hidden rounded-xl border border-divider-primary bg-background-primary', className)}
      style={style}
    >
      {children}
    </View>
  );
}

/** The bubble around what the member has written. */
export function MessageBubble({ children }: PropsWithChildren) {
  return <View className="rounded-2xl rounded-br-xs bg-background-primary px-default py-sm shadow-sm">{children}</View>;
}
