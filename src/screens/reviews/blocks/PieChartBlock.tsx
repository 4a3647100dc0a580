/*
 * Draws shares of a whole as a pie, with a legend that names each slice and its percentage. Chart
 * and legend are built from the same slices and total, in the same order, so an index means the
 * same slice in both. A press on either follows the slice's link, and the legend's rows appear one
 * by one after the pie.
 */
import { sumBy } from 'es-toolkit';
import { useMemo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { EChart, type EChartOption } from '@/components/charts/EChart';
import { Dot } from '@/components/kit/feedback/Dot';
import { BlockAnimation } from '@/components/kit/motion/BlockAnimation';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import { formatPercent } from '@/lib/privacy/formatNumbers';
import { Font } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import type { PieChartBlockFieldsFragment } from '@common/generated/graphql';
import { BlockLink, useHandleBlockLink } from './BlockLink';
import { DEFAULT_ANIMATION_DELAY_MS, DEFAULT_BLOCK_DELAY_MS } from './constants';
import type { BlockOf, BlockProps } from './types';

type Slices = NonNullable<PieChartBlockFieldsFragment['slices']>;

const HEIGHT = 250;
/** A slice of no more than this has no room for its name. */
const SMALLEST_NAMED_SHARE = 0.04;
/** In a slimmer one, the name runs outwards, and stands near the rim, where it doesn't cross its neighbours'. */
const SMALLEST_WIDE_SHARE = 0.15;
/**
 * The sign is chosen in `getNameShift`, by the half in which the slice lies.
 */
const RIM_SHIFT = 8;

/** How far a slice's name moves along its line, which is read from the rim inwards in the left half. */
function getNameShift(slices: Slices, total: number, index: number) {
  const share = (slices[index]?.value ?? 0) / total;
  // A wide slice has its name level in the middle, so there is nothing to move.
  if (share >= SMALLEST_WIDE_SHARE) return 0;
  // The shares before it plus half its own give the slice's middle, counted from the start of the
  // pie. With values 30, 10 and 60, the second lies at 0.3 + 0.05 = 0.35 and moves by 8. With 50,
  // 10 and 40 it lies at 0.55 and moves by -8.
  const before = sumBy(slices.slice(0, index), ({ value }) => value ?? 0) / total;
  return before + share / 2 < 0.5 ? RIM_SHIFT : -RIM_SHIFT;
}

interface LegendRowProps {
  label: string;
  /** As a fraction. */
  percentage: number;
  /**
   * Without a colour the dot is invisible but keeps its place, so the labels stay in line.
   */
  color?: string | null;
  style?: StyleProp<ViewStyle>;
}

function PieChartLegendRow({ label, percentage, color, style }: LegendRowProps) {
  return (
    <View className="flex-row items-center gap-sm py-sm" style={style}>
      <Dot size={10} color={color ?? 'transparent'} />
      <QelText size="lg" weight="medium" className="flex-1">
        {label}
      </QelText>
      <QelText size="lg" weight="medium" className="tabular-nums">
        {formatPercent(percentage)}
      </QelText>
    </View>
  );
}

/**
 * The option is rebuilt only when the slices, the total or the theme's colours change, so `slices`
 * has to keep its identity between renders.
 */
function usePieOption(slices: Slices, total: number) {
  const { color } = useTheme().variables;
  return useMemo(
    (): EChartOption => ({
      series: {
        type: 'pie',
        radius: '95%',
        avoidLabelOverlap: false,
        // Names that stand across each other have room all the same.
        labelLayout: ({ dataIndex = 0 }) => ({ hideOverlap: false, dx: getNameShift(slices, total, dataIndex) }),
        emphasis: { disabled: true, scale: false },
        data: slices.map(({ label, value, color: fill }) => {
          // Exactly 0.04 hides the name, and exactly 0.15 already counts as wide. With a total of
          // 0 the share is NaN, for which each comparison is false, so the name stays hidden. The
          // narrow style is spread last, so its font size of 12 replaces the 14.
          const share = (value ?? 0) / total;
          return {
            name: label ?? '',
            value: value ?? 0,
            itemStyle: { color: fill ?? undefined, borderColor: color.background.primary, borderWidth: 2 },
            label: {
              show: share > SMALLEST_NAMED_SHARE,
              position: 'inside',
              color: color.content.white,
              fontSize: 14,
              lineHeight: 17,
              fontFamily: Font.medium.fontFamily,
              ...(share < SMALLEST_WIDE_SHARE
                ? { rotate: 'radial', fontSize: 12, width: 84, overflow: 'truncate' }
                : { width: 92, height: 34, overflow: 'break', lineOverflow: 'truncate' }),
            },
          };
        }),
      },
    }),
    [slices, total, color],
  );
}

/**
 * A new array on each render would defeat the memo in `usePieOption`.
 */
const NO_SLICES: NonNullable<BlockOf<'PieChartBlock'>['slices']> = [];

/** Shares of a whole, with their legend. */
export function PieChartBlock({ data, index }: BlockProps<BlockOf<'PieChartBlock'>>) {
  // The chart reports a press as an index rather than through a view of its own, so `BlockLink`
  // can't wrap its slices as it does the legend's rows.
  const follow = useHandleBlockLink();
  const slices = data.slices ?? NO_SLICES;
  const total = sumBy(slices, ({ value }) => value ?? 0);
  // The first block waits one delay and the third waits three. Each legend row adds a further
  // step, beginning with one for the first, so the pie leads.
  const delayMs = (index + 1) * DEFAULT_ANIMATION_DELAY_MS;

  // `usePieOption` is a hook although it is called within the markup, so it must run on every
  // render: no condition or early return may come before it. The legend guards against a total of
  // 0 itself and shows 0 for each slice.
  return (
    <View className="flex-row flex-wrap items-center gap-x-xl">
      <BlockAnimation delayMs={delayMs} style={styles.half}>
        <EChart
          option={usePieOption(slices, total)}
          height={HEIGHT}
          aria-label={`Pie chart: ${slices.map(({ label }) => label).join(', ')}`}
          onClick={({ dataIndex }) => follow(slices[dataIndex]?.link)}
        />
      </BlockAnimation>
      <View style={styles.half}>
        {slices.map((slice, row) => (
          <BlockAnimation key={row} delayMs={delayMs + (row + 1) * DEFAULT_BLOCK_DELAY_MS}>
            <View className={row > 0 ? 'border-t border-divider-primary' : undefined}>
              <BlockLink data={slice}>
                <PieChartLegendRow
                  label={slice.label ?? ''}
                  percentage={total > 0 ? (slice.value ?? 0) / total : 0}
                  color={slice.color}
                />
              </BlockLink>
            </View>
          </BlockAnimation>
        ))}
      </View>
    </View>
  );
}
PieChartBlock.fragments = {
  PieChartBlockFields: gql(`
    fragment PieChartBlockFields on PieChartBlock {
      slices {
        label
        value
        color
      }
    }
  `),
};

// Side by side where there is room.
const styles = StyleSheet.create({ half: { flexGrow: 1, flexBasis: 260 } });
