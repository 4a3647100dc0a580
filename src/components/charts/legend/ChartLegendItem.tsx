import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import Svg, { Line } from 'react-native-svg';
import { QelText } from '@/components/qel/QelText';

export type LegendItem = {
  name: string;
  color?: string;
  isDashed?: boolean;
  /** Leaves the swatch out. */
  showOnlyText?: boolean;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
};

/** A line's swatch and its name. */
export function ChartLegendItem({ name, color, isDashed, showOnlyText, style, textStyle }: LegendItem) {
  return (
    <View className="shrink flex-row items-center gap-xs" style={style}>
      {!showOnlyText && (
        <Svg width={20} height={4} aria-hidden>
          <Line
            x1={2}
            y1={2}
            x2={18}
            y2={2}
            stroke={color}
            strokeWidth={4}
            strokeLinecap="round"
            strokeDasharray={isDashed ? '4 5' : undefined}
          />
        </Svg>
      )}
      <QelText size="xs" weight="medium" className="shrink text-chart-label" style={textStyle}>
        {name}
      </QelText>
    </View>
  );
}
