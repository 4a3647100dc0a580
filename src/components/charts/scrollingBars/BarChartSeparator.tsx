/*
 * Draws a thin vertical line with an arrow and a text on either side, for use between two sections
 * of bars.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';

export const WIDTH_PT = 25;

type Props = { leftText?: string | number; rightText?: string | number };

/** The line between two sections of a scrolling bar chart, with the name of each beside its top. */
export function BarChartSeparator({ leftText, rightText }: Props) {
  // The texts lie outside the strip of 25, over the neighbouring bars, and each starts 20 away
  // from the line. Without `pointerEvents: 'none'` the separator could take touches meant for what
  // lies beneath it.
  return (
    <View className="h-full" style={{ width: WIDTH_PT, pointerEvents: 'none' }}>
      <View className="absolute top-0.5 bottom-[22px] left-3 w-px bg-divider-primary" />
      <View className="absolute top-0 right-[33px] w-24 flex-row items-center justify-end gap-3xs py-2xs">
        <Icon name="arrow-left" size={10} color="content.secondary" />
        <QelText size="2xs" weight="medium" color="secondary">
          {leftText}
        </QelText>
      </View>
      <View className="absolute top-0 left-[33px] w-24 flex-row items-center gap-3xs py-2xs">
        <QelText size="2xs" weight="medium" color="secondary">
          {rightText}
        </QelText>
        <Icon name="arrow-right" size={10} color="content.secondary" />
      </View>
    </View>
  );
}
