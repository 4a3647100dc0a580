/*
 * Computes the timeline's geometry without drawing anything: scales, paths and label positions.
 * getDrawnRows decides how many rows to show, and layOutTimeline spreads the rows it is given over
 * the width by index, so they stand evenly apart whatever their dates.
 */
import { area, line, stack, type SeriesPoint } from 'd3-shape';
import { estimateLabelWidth, getValueTicks } from '@/components/charts/axes';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import { isoDateToAbbreviatedMonthAndYear } from '@common/lib/dates';
import { COMPARISON_LINE_DATA_ID, type processDebtPaydownTimelineChartData, type TimelineRow } from './projections';

export type Timeline = ReturnType<typeof processDebtPaydownTimelineChartData>;

const X_LABEL_COUNT = 4;
const INSETS = { top: 10, right: 20, bottom: 26 };

const read = (row: TimelineRow, key: string) => (typeof row[key] === 'number' ? row[key] : undefined);

export const sumPrincipal = (row: TimelineRow, accountIds: readonly string[]) =>
  accountIds.reduce((sum, id) => sum + (read(row, id) ?? 0), 0);

export const getAccountIds = ({ yDataKeys }: Timeline) => yDataKeys.filter((key) => key !== COMPARISON_LINE_DATA_ID);

/** Where the comparison never comes down, the debts' own end is the last month worth showing. */
export function getDrawnRows(timeline: Timeline) {
  const { chartData, hasComparisonData } = timeline;
  // Zero or no value in the last row means that the comparison has come down or ended sooner, and
  // all rows stay.
  if (!hasComparisonData || !chartData.at(-1)?.[COMPARISON_LINE_DATA_ID]) return chartData;
  const accountIds = getAccountIds(timeline);
  // A key with 0 still counts as a month of the debt. If no row has an account's key, the index is
  // -1 and nothing is left to draw.
  return chartData.slice(0, chartData.findLastIndex((row) => accountIds.some((id) => id in row)) + 1);
}

/** The debts stacked on each other as they shrink, over them the line without extra payments, and the axes' labels. */
export function layOutTimeline(timeline: Timeline, rows: readonly TimelineRow[], width: number, height: number) {
  const accountIds = getAccountIds(timeline);
  const highest = rows.map((row) => Math.max(sumPrincipal(row, accountIds), read(row, COMPARISON_LINE_DATA_ID) ?? 0));
  // 0 is among the values because toY measures up from 0: at a height of 260 the plot is 224 high,
  // with 0 at y 234 and ticks.max at y 10.
  const ticks = getValueTicks([0, ...highest], formatCurrencyThousandsDecimal);

  const left = estimateLabelWidth(ticks.labels) + 12;
  const [plotWidth, plotHeight] = [width - INSETS.right - left, height - INSETS.bottom - INSETS.top];
  // At least 1, or a single row would divide by zero in toX.
  const lastIndex = Math.max(1, rows.length - 1);
  const toX = (index: number) => left + (index / lastIndex) * plotWidth;
  const toIndex = (x: number) => ((x - left) / plotWidth) * lastIndex;
  const toY = (value: number) => INSETS.top + (1 - value / ticks.max) * plotHeight;

  // A lone month makes a level band.
  const drawn = rows.length === 1 ? [...rows, ...rows] : [...rows];
  const stackDebts = stack<TimelineRow>()
    .keys(accountIds)
    .value((row, key) => read(row, key) ?? 0);
  const drawArea = area<SeriesPoint<TimelineRow>>(
    (_, index) => toX(index),
    (band) => toY(band[0]),
    (band) => toY(band[1]),
  );
  // Months without a comparison break the line, whereas in the stack a missing value counts as 0
  // and the band closes.
  const drawLine = line<TimelineRow>(
    (_, index) => toX(index),
    (row) => toY(read(row, COMPARISON_LINE_DATA_ID) ?? 0),
  ).defined((row) => COMPARISON_LINE_DATA_ID in row);
  // Gives at most four labels: 22 rows make ceil(21 / 3) = 7, with labels at 0, 7, 14 and 21.
  const stride = Math.ceil(lastIndex / (X_LABEL_COUNT - 1));

  return {
    left,
    right: width - INSETS.right,
    toX,
    toIndex,
    areas: stackDebts(drawn).map((band) => ({ id: band.key, path: drawArea(band) ?? '' })),
    comparisonPath: timeline.hasComparisonData ? (drawLine(drawn) ?? '') : '',
    valueLabels: ticks.labels.map((text, index) => ({ text, y: toY(ticks.min + index * ticks.interval) })),
    monthLabels: rows.flatMap(({ date }, index) =>
      index % stride === 0 ? { text: isoDateToAbbreviatedMonthAndYear(date), x: toX(index) } : [],
    ),
  };
}
