/*
 * Measures the room left on the page, then draws the bars in it one after another. Large bars get
 * their height from that measurement, while small ones take the height of their content. Each bar
 * fades through two staggered steps: its block appears, and the bar itself grows a little later.
 */
import { clamp } from 'es-toolkit';
import { StyleSheet } from 'react-native';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { BlockAnimation } from '@/components/kit/motion/BlockAnimation';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import { spacePx } from '@/theme/tokens';
import type { HorizontalBarChartBlockFieldsFragment } from '@common/generated/graphql';
import { DEFAULT_ANIMATION_DELAY_MS } from './constants';
import { HorizontalBarChartBar } from './HorizontalBarChartBar';
import type { BlockProps } from './types';

/**
 * Also part of the height sum: n bars have n - 1 gaps, so one margin is added to the area before
 * dividing and taken off each share after.
 */
const BAR_MARGIN_PT = 12;
const SMALL_BAR_MARGIN_PT = 35;
/**
 * In 400 points, 5 bars get (400 + 12) / 5 - 12 = 70.4 each. With 10 the share is 29.2, raised to
 * 52, so they outgrow the area; with 2 it is 194, cut to 84.
 */
const [MIN_BAR_HEIGHT, MAX_BAR_HEIGHT] = [52, 84];

const APPEARANCE_STEP_MS = 100;
/**
 * Longer than the step above, so growth falls further behind with each bar: the third appears 200
 * ms and grows 300 ms after the default delay.
 */
const GROWTH_STEP_MS = 150;

/** The bars share the height that there is, as far as they stay easy to read and to press. */
const calculateBarHeight = (count: number, areaHeight: number) =>
  clamp((areaHeight + BAR_MARGIN_PT) / Math.max(1, count) - BAR_MARGIN_PT, MIN_BAR_HEIGHT, MAX_BAR_HEIGHT);

export function HorizontalBarChartBlock({ data }: BlockProps<HorizontalBarChartBlockFieldsFragment>) {
  const bars = data.bars ?? [];
  const isSmall = Boolean(data.smallBarStyle);
  const margin = isSmall ? SMALL_BAR_MARGIN_PT : BAR_MARGIN_PT;

  // The bars wait for a layout, as their height depends on it; the label doesn't.
  return (
    <MeasureView style={[styles.area, !isSmall && styles.fromScreenEdge]}>
      {(layout) => (
        <>
          {!!data.topRightLabel && (
            <QelText size="xs" weight="medium" color="secondary" className="mr-sm text-right">
              {data.topRightLabel}
            </QelText>
          )}
          {layout &&
            bars.map((bar, index) => (
              <BlockAnimation
                key={index}
                delayMs={index * APPEARANCE_STEP_MS + DEFAULT_ANIMATION_DELAY_MS}
                style={index > 0 && { marginTop: margin }}
              >
                <HorizontalBarChartBar
                  data={bar}
                  smallBarStyle={isSmall}
                  animationDelayMs={index * GROWTH_STEP_MS + DEFAULT_ANIMATION_DELAY_MS}
                  style={!isSmall && { height: calculateBarHeight(bars.length, layout.height) }}
                />
              </BlockAnimation>
            ))}
        </>
      )}
    </MeasureView>
  );
}
HorizontalBarChartBlock.fragments = {
  HorizontalBarChartBlockFields: gql(`
    fragment HorizontalBarChartBlockFields on HorizontalBarChartBlock {
      topRightLabel
      smallBarStyle
      bars {
        ...HorizontalBarChartBarFields
      }
    }
  `),
};

/**
 * Centring matters when few bars stop at their greatest height and leave room over. The negative
 * margin undoes the list's left padding, so large bars start at the edge.
 */
const styles = StyleSheet.create({
  area: { flexGrow: 1, justifyContent: 'center', paddingVertical: spacePx.default },
  fromScreenEdge: { marginLeft: -spacePx.xl },
});
