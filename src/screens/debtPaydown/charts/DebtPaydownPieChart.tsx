/*
 * Turns slices into an ECharts ring with text laid over its middle. The option is rebuilt when the
 * data or the theme's track colour changes, and the text comes from the caller and not from the
 * slices. With onPress the whole area reacts to a press; without it the chart is a plain view.
 */
import { sumBy } from 'es-toolkit';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { EChart, type EChartOption } from '@/components/charts/EChart';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { radiusPx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { DEBT_CHART_HEIGHT } from './chartSize';
import type { DebtPieSlice } from './useSortedDebtPieChartData';

/** A smaller slice would be all gap. */
const SMALLEST_SHARE = 0.005;
const CENTRE = { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' } as const;

interface Props {
  data: readonly DebtPieSlice[];
  title: string;
  subtitle: string;
  onPress?: () => void;
}

/** A doughnut around its total. */
export function DebtPaydownPieChart({ data, title, subtitle, onPress }: Props) {
  const trackColor = useTheme().variables.color.background.tertiary;
  const option = useMemo((): EChartOption => {
    const total = sumBy(data, ({ value }) => value);
    // The comparison is strict: of a total of 10,000, a slice of 50 is dropped and one of 51
    // stays. Those left then fill the ring, and the title is unaffected. If all values are 0, none
    // passes and the ring appears in the track colour. A lone slice gets no padding, which would
    // cut a gap into a full ring.
    const slices = data.filter(({ value }) => value > SMALLEST_SHARE * total);
    return {
      animation: false,
      series: {
        type: 'pie',
        radius: ['70%', '100%'],
        center: ['50%', '50%'],
        padAngle: slices.length > 1 ? 2 : 0,
        avoidLabelOverlap: false,
        emptyCircleStyle: { color: trackColor },
        emphasis: { disabled: true, scale: false },
        data: slices.map(({ label, value, color }) => ({
          name: label,
          value,
          itemStyle: { color, borderRadius: radiusPx.lg },
          label: { show: false },
        })),
      },
    };
  }, [data, trackColor]);

  const chart = <EChart option={option} height={DEBT_CHART_HEIGHT} aria-label={subtitle} />;
  const total = (
    <>
      <QelText size="xl" weight="medium" className="tabular-nums">
        {title}
      </QelText>
      <QelText size="sm" weight="medium" color="secondary">
        {subtitle}
      </QelText>
    </>
  );
  // The text lies over the chart, so its layer lets touches through.
  if (!onPress) {
    return (
      <View>
        {chart}
        <View style={[CENTRE, { pointerEvents: 'none' }]}>{total}</View>
      </View>
    );
  }
  // With box-none the overlay itself takes no touches: beside the text they reach the outer
  // pressable, on the text the inner one. Both run the same onPress.
  return (
    // Keyboards and screen readers get the total, since a chart that can't be loaded holds a button of its own.
    <QelPressable role="none" accessible={false} tabIndex={-1} onPress={onPress} className="active:opacity-80">
      {chart}
      <View style={[CENTRE, { pointerEvents: 'box-none' }]}>
        <QelPressable
          aria-label={`${subtitle}, ${title}. By account`}
          onPress={onPress}
          className="items-center rounded-md px-xs py-2xs"
        >
          {total}
        </QelPressable>
      </View>
    </QelPressable>
  );
}
