/*
 * Stacks an optional title and any children in a themed box with a minimum width. Its companion
 * row puts a legend entry at the left and a value at the right, so a tooltip names its series just
 * as the legend does.
 */
import type { PropsWithChildren } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { QelText } from '@/components/qel/QelText';
import { ChartLegendItem, type LegendItem } from '../legend/ChartLegendItem';

type Props = PropsWithChildren<{ title?: string; style?: StyleProp<ViewStyle> }>;

/** A small box of `ChartTooltipDataRow`s beside a chart. */
export function ChartTooltip({ title, style, children }: Props) {
  const { color } = useTheme();
  // The `!!` matters for an empty title: a bare empty string inside a `View` is an error in React
  // Native.
  return (
    <View className="min-w-[210px] rounded-lg px-default py-xs" style={[{ backgroundColor: color.gray7 }, style]}>
      {!!title && (
        <QelText size="xs" weight="medium" className="py-2xs">
          {title}
        </QelText>
      )}
      {children}
    </View>
  );
}

/**
 * The caller's `textStyle` comes after the primary colour and can override it, but it reaches the
 * legend text only, not the value.
 */
export function ChartTooltipDataRow({ value, textStyle, ...item }: LegendItem & { value: string }) {
  const { content } = useTheme().variables.color;
  return (
    <View className="flex-row items-center justify-between gap-default py-2xs">
      <ChartLegendItem {...item} textStyle={[{ color: content.primary }, textStyle]} />
      <QelText size="xs" weight="medium" className="tabular-nums">
        {value}
      </QelText>
    </View>
  );
}
