import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { SafeAreaView, useSafeAreaInsets, type EdgeInsets } from 'react-native-safe-area-context';
import { cn } from '@/theme/classNames';

export type ScreenFooterProps = PropsWithChildren<{
  className?: string;
  innerClassName?: string | ((insets: EdgeInsets) => string);
}>;

/** A bar pinned under a screen's content, clear of the home indicator. */
export function ScreenFooter({ children, className, innerClassName }: ScreenFooterProps) {
  const insets = useSafeAreaInsets();
  return (
    <View className={cn('border-t border-divider-primary bg-background-primary', className)}>
      <SafeAreaView edges={['bottom', 'left', 'right']}>
        <View className={cn('p-xl', typeof innerClassName === 'function' ? innerClassName(insets) : innerClassName)}>
          {children}
        </View>
      </SafeAreaView>
    </View>
  );
}
