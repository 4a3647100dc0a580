/*
 * Draws a ring chart from a list of slices and centres optional children over its hole. The chart
 * option is memoised on the slice list, the track colour and whether presses are wanted, so other
 * changes leave it as it is. The children's layer ignores touches, so a press on it reaches the
 * chart beneath.
 */
import { useMemo, type ReactNode } from 'react';
import { View } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { EChart, type EChartOption } from '../EChart';

const DIMMED_OPACITY = 0.3;

export interface DoughnutSlice {
  label: string;
  /** Above zero. */
  value: number;
  color: string;
  isDimmed?: boolean;
}

interface Props {
  /** Memoise them: each new list draws the chart afresh. */
  slices: readonly DoughnutSlice[];
  diameter: number;
  /**
   * Gets the index of the pressed slice in `slices`, whose order the chart data keeps.
   */
  onPressSlice?: (position: number) => void;
  /** What stands in the hole. */
  children?: ReactNode;
}

/** The shares of a whole, as a ring. */
export function Doughnut({ slices, diameter, onPressSlice, children }: Props) {
  const trackColor = useTheme().variables.color.background.tertiary;
  // Only the presence of a handler goes into the option. The handler itself may be a new function
  // on every render without causing the option to be rebuilt.
  const isPressable = onPressSlice !== undefined;
  const option = useMemo(
    (): EChartOption => ({
      animation: false,
      series: {
        type: 'pie',
        radius: ['66%', '100%'],
        padAngle: slices.length > 1 ? 1.5 : 0,
        emptyCircleStyle: { color: trackColor },
        label: { show: false },
        emphasis: { disabled: true },
        cursor: isPressable ? 'pointer' : 'default',
        data: slices.map(({ label, value, color, isDimmed }) => ({
          name: label,
          value,
          itemStyle: { color, borderRadius: 4, opacity: isDimmed ? DIMMED_OPACITY : 1 },
        })),
      },
    }),
    [slices, trackColor, isPressable],
  );

  return (
    <View style={{ width: diameter, height: diameter }}>
      <EChart
        option={option}
        width={diameter}
        height={diameter}
        aria-label="Pie chart"
        onClick={onPressSlice && (({ dataIndex }) => onPressSlice(dataIndex))}
      />
      <View className="absolute inset-0 items-center justify-center" style={{ pointerEvents: 'none' }}>
        {children}
      </View>
    </View>
  );
}
