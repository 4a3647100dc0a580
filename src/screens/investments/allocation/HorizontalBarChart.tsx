/*
 * Draws a column of labelled bars, or a spinner while loading. The measured height of the
 * container and the number of bars give the height of a bar, which is kept within fixed limits.
 */
import { clamp } from 'es-toolkit';
import { ScrollView, StyleSheet, View } from 'react-native';
import { HorizontalBarChartBarLarge } from '@/components/charts/bars/HorizontalBarChartBarLarge';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { rgba } from '@/theme/colors';
import { Font } from '@/theme/typography';

/**
 * Serves both as the gap in the styles and in the height calculation, which subtracts the gaps
 * before dividing. Separate values would make the bars miss the room they are meant to fill.
 */
const BAR_MARGIN_PT = 6;
/**
 * In a room of 256, five bars get floor((256 - 24) / 5) = 46 each. Eight would get 26 and are held
 * at 32, so they overflow and scroll; a single one is held at the maximum of 64.
 */
const MIN_BAR_HEIGHT = 32;
const MAX_BAR_HEIGHT = 64;
const FIRST_BAR_DELAY_MS = 200;
const NEXT_BAR_DELAY_MS = 100;

export interface HorizontalBar {
  label: string;
  /** The share of the row's width, from 0 to 1. */
  percent: number;
  color: string;
  rightLabel: string;
}

/** The bars share the room; when they would get too thin for their labels, they scroll. */
const calculateBarHeight = (count: number, room = 0) =>
  clamp(Math.floor((room - BAR_MARGIN_PT * (count - 1)) / count), MIN_BAR_HEIGHT, MAX_BAR_HEIGHT);

/** Labelled bars that grow one after another. It fills its parent. */
export function HorizontalBarChart({ data, isLoading }: { data: readonly HorizontalBar[]; isLoading?: boolean }) {
  if (isLoading) {
    return (
      <View className="min-h-24 flex-1 items-center justify-center">
        <QelSpinner />
      </View>
    );
  }

  // Without a layout the room counts as 0, so the bars have their minimum height until one is
  // known. Labels are the keys, so they must be unique within data.
  return (
    <MeasureView style={styles.fill}>
      {(layout) => (
        <ScrollView
          tabIndex={0}
          nestedScrollEnabled
          style={StyleSheet.absoluteFill}
          contentContainerStyle={styles.bars}
        >
          {data.map(({ label, percent, color, rightLabel }, index) => (
            <HorizontalBarChartBarLarge
              key={label}
              label={label}
              rightLabel={rightLabel}
              labelStyle={Font.small}
              barPercent={percent}
              barColor={rgba(color, 0.5)}
              animationDelayMs={FIRST_BAR_DELAY_MS + index * NEXT_BAR_DELAY_MS}
              style={{ height: calculateBarHeight(data.length, layout?.height) }}
            />
          ))}
        </ScrollView>
      )}
    </MeasureView>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, bars: { gap: BAR_MARGIN_PT } });
