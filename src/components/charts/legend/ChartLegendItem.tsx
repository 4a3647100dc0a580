/*
 * Draws one legend entry, with a short line as its swatch unless only the name is wanted.
 */
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import Svg, { Line } from 'react-native-svg';
import { QelText } from '@/components/qel/QelText';

export type LegendItem = {
  name: string;
  color?: string;
  /** Outlines a pale swatch, as its line. */
  edgeColor?: string;
  isDashed?: boolean;
  /** Leaves the swatch out. */
  showOnlyText?: boolean;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
};

/** A line's swatch and its name. */
export function ChartLegendItem({ name, color, edgeColor, isDashed, showOnlyText, style, textStyle }: LegendItem) {
  // The round caps reach past the ends by half the stroke: the coloured line covers 1 to 19 and
  // the edge, drawn first and 6 thick, 0 to 20. That leaves a rim of 1 and just fills the width.
  // Caps also lengthen each dash from 4 to 8.
  return (
    <View className="shrink flex-row items-center gap-xs" style={style}>
      {!showOnlyText && (
        <Svg width={20} height={6} aria-hidden>
          {edgeColor && <Line x1={3} y1={3} x2={17} y2={3} stroke={edgeColor} strokeWidth={6} strokeLinecap="round" />}
          <Line
            x1={3}
            y1={3}
            x2={17}
            y2={3}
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
