import { uniq } from 'es-toolkit';
import type { Theme } from '@/theme/Theme';
import { sizes } from '@/theme/typography';

const AXIS_FONT_SIZE = sizes.xxsmall;
const CHARACTER_WIDTH = 6.6;
const LABEL_GAP = 10;
const ROUND_STEPS = [1, 2, 5, 10, 20, 50, 100, 200, 500, 1000];

export type ValueTicks = { min: number; max: number; interval: number; labels: string[] };

/** About how wide the longest of these axis labels is drawn. */
export const estimateLabelWidth = (labels: readonly string[]) =>
  Math.ceil(Math.max(0, ...labels.map(({ length }) => length)) * CHARACTER_WIDTH);

/**
 * Round ticks that hold the values in about `count` steps. Steps are widened until no two labels read the same,
 * as "$5.1K" would for 5,060 and 5,080.
 */
export function getValueTicks(values: readonly number[], format: (value: number) => string, count = 4): ValueTicks {
  let low = values.length > 0 ? Math.min(...values) : 0;
  let high = values.length > 0 ? Math.max(...values) : 0;
  if (low === high) [low, high] = low === 0 ? [0, 100] : [Math.min(0, low), Math.max(0, high)];

  function getTicks(interval: number): ValueTicks {
    const [first, last] = [Math.floor(low / interval), Math.ceil(high / interval)];
    const tickAt = (step: number) => Number((step * interval).toPrecision(12));
    const labels = Array.from({ length: last - first + 1 }, (_, index) => format(tickAt(first + index)));
    return { min: tickAt(first), max: tickAt(last), interval, labels };
  }

  const exactStep = (high - low) / Math.max(1, count);
  const unit = 10 ** Math.floor(Math.log10(exactStep));
  const [finest = exactStep, ...wider] = ROUND_STEPS.map((step) => step * unit).filter(
    (step) => step >= exactStep * 0.75,
  );
  // Masked labels are alike at any step, and then the finest one stays.
  return (
    [finest, ...wider].map(getTicks).find(({ labels }) => uniq(labels).length === labels.length) ?? getTicks(finest)
  );
}

/** Which of a row of labels to show so that none touch: every n-th, counted from `anchor`. */
export function thinLabels(labels: readonly string[], slotWidth: number, anchor: number) {
  const stride = Math.max(1, Math.ceil((estimateLabelWidth(labels) + LABEL_GAP) / slotWidth));
  return (index: number) => (index - anchor) % stride === 0;
}

export const getAxisLabelStyle = (theme: Theme) => ({
  color: theme.variables.color.content.secondary,
  fontSize: AXIS_FONT_SIZE,
});

/** A category axis of labels alone. */
export const BARE_CATEGORY_AXIS = { type: 'category', axisLine: { show: false }, axisTick: { show: false } } as const;

/** A value axis with the app's hairlines and labels. */
export function getValueAxis(
  theme: Theme,
  { min, max, interval }: ValueTicks,
  format: (value: number) => string,
  showSplitLine = true,
) {
  return {
    type: 'value',
    min,
    max,
    interval,
    axisLine: { show: false },
    axisLabel: { ...getAxisLabelStyle(theme), formatter: (value: number) => format(value) },
    splitLine: { show: showSplitLine, lineStyle: { color: theme.variables.color.chart.axis, width: 1, type: 'solid' } },
  } as const;
}
