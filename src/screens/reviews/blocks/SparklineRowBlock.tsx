/*
 * Draws one row with an optional line of labels, a figure, its change and a sparkline. All of them
 * come from the same `values`: the last one is the figure unless the server sent a title, and
 * `getChange` compares it with the first. `hideValueChange` takes away both the change and the
 * sparkline. Texts get their colours through `toReadableColor`, while the sparkline keeps the
 * server's colour as it is.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { BlockAnimation } from '@/components/kit/motion/BlockAnimation';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatPercentTwoDecimals } from '@/lib/privacy/formatNumbers';
import type { LiteralColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import type { SparklineRowBlockFieldsFragment } from '@common/generated/graphql';
import { DEFAULT_ANIMATION_DELAY_MS, DEFAULT_BLOCK_DELAY_MS } from './constants';
import { Sparkline } from './Sparkline';
import { toReadableColor } from './toReadableColor';
import type { BlockProps } from './types';

/** How a series changed from its first to its last value. What is owed has a negative start, so the ratio leaves out its sign. */
export function getChange(values: readonly number[]) {
  // An empty list counts as 0 throughout, and a single value as no change. For [-100, -50] the
  // change is 50 and the ratio 50 / 100 = 0.5; dividing by -100 would turn the gain into a loss.
  const first = values[0] ?? 0;
  const change = (values.at(-1) ?? 0) - first;
  // A start of 0 allows no ratio, and `undefined` keeps Infinity and NaN away from the formatter.
  return { change, ratio: first === 0 ? undefined : change / Math.abs(first) };
}

/**
 * The arrow carries the direction, so the amount loses its sign while the share keeps it: [100,
 * 90] gives an arrow down, an amount of 10 and a ratio of -0.1. Without a change there is neither
 * arrow nor colour.
 */
function ValueChange({ values, color, isLarge }: { values: readonly number[]; color: LiteralColor; isLarge: boolean }) {
  const { change, ratio } = getChange(values);
  // Compared with `undefined` and not by truth, so that a ratio of 0 still shows as a percentage.
  const share = ratio === undefined ? '' : ` (${formatPercentTwoDecimals(ratio, { showPlus: true })})`;
  return (
    <View className="flex-row items-center gap-2xs">
      {change !== 0 && <Icon name={change < 0 ? 'arrow-down' : 'arrow-up'} size={isLarge ? 16 : 14} color={color} />}
      <QelText
        size={isLarge ? 'base' : 'sm'}
        weight="medium"
        className="shrink tabular-nums"
        style={change !== 0 && { color }}
      >
        {formatCurrency(Math.abs(change)) + share}
      </QelText>
    </View>
  );
}

/** A figure with its course over the period. */
export function SparklineRowBlock({ data, index }: BlockProps<SparklineRowBlockFieldsFragment>) {
  const theme = useTheme();
  // A missing series becomes an empty list, for which there is no arrow and no share.
  const values = data.values ?? [];
  const isLarge = Boolean(data.largeStyle);

  // Rows come in one after another: at index 2 the delay is 2 * 150 + 200 = 500 ms.
  return (
    <BlockAnimation delayMs={index * DEFAULT_BLOCK_DELAY_MS + DEFAULT_ANIMATION_DELAY_MS}>
      {(!!data.label || !!data.rightLabel) && (
        <View className="mb-2.5 flex-row justify-between gap-default border-b border-divider-primary pb-2xs">
          <QelText
            size="xs"
            weight="medium"
            color="secondary"
            style={!!data.labelColor && { color: toReadableColor(data.labelColor, theme) }}
          >
            {data.label}
          </QelText>
          <QelText size="xs" weight="medium" color="secondary">
            {data.rightLabel}
          </QelText>
        </View>
      )}
      <View className="flex-row items-center justify-between gap-default">
        <View className="shrink">
          <QelText size={isLarge ? '2xl' : 'xl'} weight="medium" className="tabular-nums">
            {data.title ?? formatCurrency(values.at(-1))}
          </QelText>
          {!data.hideValueChange && (
            <ValueChange values={values} color={toReadableColor(data.lineColor, theme)} isLarge={isLarge} />
          )}
        </View>
        {!data.hideValueChange && (
          <Sparkline
            color={data.lineColor ?? theme.variables.color.content.primary}
            data={values}
            width={60}
            height={22}
          />
        )}
      </View>
    </BlockAnimation>
  );
}
SparklineRowBlock.fragments = {
  SparklineRowBlockFields: gql(`
    fragment SparklineRowBlockFields on SparklineRowBlock {
      label
      rightLabel
      labelColor
      lineColor
      values
      title
      largeStyle
      hideValueChange
    }
  `),
};
