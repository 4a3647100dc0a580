/*
 * Draws a dot, a title and a value in a touchable row, with a tinted layer behind them that
 * flashes when the row is highlighted. The layer's opacity lives in a shared value, so the
 * animation runs without rendering the row again.
 */
import { useEffect } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated';
import { toggledProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Dot } from '@/components/kit/feedback/Dot';
import { QelText } from '@/components/qel/QelText';

/**
 * Applies to each half of the flash: 300 ms in and 300 ms out, 600 ms in all.
 */
const FADE = { duration: 300 };

type Props = {
  title: string;
  color: string;
  formattedValue: string;
  /** The row flashes once when this turns on. */
  highlighted?: boolean;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
};

export function TooltipDataRow({ title, color, formattedValue, highlighted, onPress, style }: Props) {
  const flash = useSharedValue(0);
  const flashStyle = useAnimatedStyle(() => ({ opacity: flash.get() }));
  // Runs on mount too, so a row that appears highlighted flashes at once. Turning `highlighted`
  // off doesn't cut a running flash short; it fades out by itself.
  useEffect(() => {
    if (highlighted) flash.set(withSequence(withTiming(1, FADE), withTiming(0, FADE)));
  }, [highlighted, flash]);

  // Toggle props are given only with a handler, so a static row isn't presented as a control. The
  // flash layer is the first child and so is painted beneath the text. A long title is cut while
  // the value keeps its full width.
  return (
    <Touchable
      {...(onPress && toggledProps(Boolean(highlighted)))}
      hapticFeedback
      disabled={!onPress}
      onPress={onPress}
      className={cn('min-h-14 flex-row items-center gap-sm px-xl', onPress && 'web:hover:bg-background-primary-hover')}
      style={style}
    >
      <Animated.View style={[StyleSheet.absoluteFill, flashStyle]}>
        <View className="flex-1 rounded-md bg-background-info" />
      </Animated.View>
      <Dot size={8} color={color} style={{ marginTop: 2 }} />
      <QelText numberOfLines={1} className="flex-1">
        {title}
      </QelText>
      <QelText className="shrink-0 text-right tabular-nums">{formattedValue}</QelText>
    </Touchable>
  );
}
