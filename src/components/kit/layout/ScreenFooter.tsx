/*
 * Draws a bordered bar for the foot of a screen and tells the surrounding `FooterBelow` context
 * while it is mounted. The bottom inset is added only when the bar really stands at the edge, and
 * the bar's layout events go to `usePinnedBar`.
 */
import { use, useLayoutEffect, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { SafeAreaView, useSafeAreaInsets, type EdgeInsets } from 'react-native-safe-area-context';
import { useKeyboard } from '@/lib/hooks/useKeyboard';
import { usePinnedBar } from '@/navigation/pinnedBars';
import { FooterBelow, useBottomInset } from '@/navigation/useBottomInset';
import { cn } from '@/theme/classNames';

export type ScreenFooterProps = PropsWithChildren<{
  className?: string;
  innerClassName?: string | ((insets: EdgeInsets) => string);
}>;

const EDGES = ['bottom', 'left', 'right'] as const;
const SIDES = ['left', 'right'] as const;

/** A bar pinned under a screen's content, clear of the home indicator. */
export function ScreenFooter({ children, className, innerClassName }: ScreenFooterProps) {
  const insets = useSafeAreaInsets();
  const { isVisible: isKeyboardOpen } = useKeyboard();
  // An inset of 34 with the keyboard closed pads the bottom too; with the keyboard open, or an
  // inset of 0, only the sides are padded, so no empty strip is left under the buttons.
  const isAtEdge = useBottomInset() > 0 && !isKeyboardOpen;
  const { setIsBelow } = use(FooterBelow);
  // A layout effect, so the flag is set before the first paint; the cleanup takes it back when the
  // footer goes.
  useLayoutEffect(() => {
    setIsBelow(true);
    return () => setIsBelow(false);
  }, [setIsBelow]);

  return (
    <View onLayout={usePinnedBar()} className={cn('border-t border-divider-primary bg-background-primary', className)}>
      <SafeAreaView edges={isAtEdge ? EDGES : SIDES}>
        <View className={cn('p-xl', typeof innerClassName === 'function' ? innerClassName(insets) : innerClassName)}>
          {children}
        </View>
      </SafeAreaView>
    </View>
  );
}
