/*
 * Lays out a modal route as a sheet with rounded top corners: a header row when there is something
 * to put in it, then the caller's children. The title does double duty, as it is drawn and also
 * handed to `useModalLabel`. The top inset pads the outer `Screen`, while the fit props and the
 * caller's style go on the sheet inside it.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { useModalFit } from '@/navigation/useModalFit';
import { useModalLabel } from '@/navigation/useModalLabel';
import { useModalTopInset } from '@/navigation/useModalTopInset';
import { isWeb } from '@/platform/device';
import { cn } from '@/theme/classNames';
import { Screen } from '../layout/Screen';

export type SlideOverModalProps = PropsWithChildren<{
  title?: string;
  /**
   * Either slot is enough to draw the header, even without a title. Both keep a minimum width, so
   * the title stays centred beside an empty slot as long as the other is no wider than that.
   */
  headerLeft?: ReactNode;
  headerRight?: ReactNode;
  /**
   * Applied after the fit's style, so it wins where both set the same property.
   */
  containerStyle?: StyleProp<ViewStyle>;
}>;

/** The content of a modal route that is a sheet, under a small header. */
export function SlideOverModal({ title, headerLeft, headerRight, containerStyle, children }: SlideOverModalProps) {
  useModalLabel(title);
  // Flattened first, because the style may be a nested array or undefined. `{ flex: 1 }` passes
  // false; no style, or one without `flex`, passes true.
  const fit = useModalFit(!StyleSheet.flatten(containerStyle)?.flex);
  const paddingTop = useModalTopInset();
  return (
    <Screen style={{ paddingTop }}>
      <View
        {...fit}
        // A phone's modal is as high as the screen, and a browser's as its content.
        className={cn('shrink rounded-t-xl bg-background-primary', !isWeb && 'grow')}
        style={[fit?.style, containerStyle]}
      >
        {Boolean(title || headerLeft || headerRight) && (
          <View className="h-14 flex-row items-center justify-between gap-xs border-b border-divider-primary px-default">
            <View className="min-w-16 items-start">{headerLeft}</View>
            {!!title && (
              <QelText
                role="heading"
                weight="medium"
                numberOfLines={2}
                // Two larger lines would leave the header.
                maxFontSizeMultiplier={1}
                className="flex-1 text-center"
              >
                {title}
              </QelText>
            )}
            <View className="min-w-16 items-end">{headerRight}</View>
          </View>
        )}
        {children}
      </View>
    </Screen>
  );
}
