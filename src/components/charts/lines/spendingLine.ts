import { area, line } from 'd3-shape';
import { isNotNil } from '@common/lib/guards';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { getValueTicks } from '../axes';
import { pairLines, type LineOption } from './lineOptions';

/** One day of the period. `balance` is missing on days not yet reached. */
export type SpendingPoint = { balance?: number | null; previousBalance?: number | null };

export type SpendingLines = {
  data: readonly SpendingPoint[];
  /** In drawing order: the second line is shaded and carries the latest amount. */
  yDataKeys: readonly string[];
  lineOptions: readonly LineOption[];
  /** Takes the day's number, from "1". */
  formatXAxis?: (day: string) => string;
  formatYAxis?: (value: number) => string;
};

/** The room around the plot, which at the right holds half a day's label. */
const INSETS = { top: 18, right: 18, bottom: 26 };

/** Those of a month, of a week and of a year. */
function getLabelledDays(dayCount: number) {
  if (dayCount <= 7) return [1, 3, 5, 7];
  return dayCount <= 31 ? [1, 15, 30] : [1, 100, 200, 300];
}

/** Room for the value labels: 36 points hold five characters. */
export function getLeftMargin(data: readonly SpendingPoint[], format: (value: number) => string) {
  const lengths = data.map(
    ({ balance, previousBalance }) => format(Math.max(balance ?? 0, previousBalance ?? 0)).length,
  );
  return 36 + 6 * (Math.max(5, ...lengths) - 5);
}

/** The last day that has an amount, and how its label stays inside the plot. */
export function getLatestPoint(data: readonly SpendingPoint[]) {
  const index = data.findLastIndex(({ balance }) => isNotNil(balance));
  if (index < 0) return undefined;
  const isAtStart = index < data.length / 10;
  const align = index > data.length / 2 ? 'right' : isAtStart ? 'left' : 'center';
  return { index, align, text: formatCurrency(data[index]?.balance) } as const;
}

/** Where the axes, their labels and the lines lie in a box. */
export function layOutSpending(
  { data, yDataKeys, lineOptions, formatXAxis = String, formatYAxis = String }: SpendingLines,
  width: number,
  height: number,
) {
  const lines = pairLines(yDataKeys, lineOptions).map(([key, look]) => ({
    ...look,
    values: data.map((point) => (key === 'balance' ? point.balance : point.previousBalance)),
  }));
  const { min, max, interval, labels } = getValueTicks(
    [0, ...lines.flatMap(({ values }) => values).filter(isNotNil)],
    formatYAxis,
  );

  const [left, right, bottom] = [getLeftMargin(data, formatYAxis), width - INSETS.right, height - INSETS.bottom];
  const toX = (index: number) => left + (index / Math.max(1, data.length - 1)) * (right - left);
  const toY = (value: number) => bottom - ((value - min) / (max - min)) * (bottom - INSETS.top);
  const getX = (_: unknown, index: number) => toX(index);
  const getY = (value: number | null | undefined) => toY(value ?? 0);
  const latest = getLatestPoint(data);

  return {
    left,
    right,
    bottom,
    ticks: labels.map((label, step) => ({ label, y: toY(min + step * interval) })),
    days: getLabelledDays(data.length)
      .filter((day) => day <= data.length)
      .map((day) => ({ label: formatXAxis(String(day)), x: toX(day - 1) })),
    lines: lines.map(({ values, ...look }) => ({
      ...look,
      linePath: line(getX, getY).defined(isNotNil)(values) ?? '',
      areaPath: area(getX, toY(0), getY).defined(isNotNil)(values) ?? '',
    })),
    latest: latest && { ...latest, x: toX(latest.index), y: getY(data[latest.index]?.balance) },
  };
}
