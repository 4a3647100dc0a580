import { ITEM_WIDTH_PT, type DividerItem } from '@/components/charts/scrollingBars/barChartItems';
import { WIDTH_PT as SEPARATOR_WIDTH_PT } from '@/components/charts/scrollingBars/BarChartSeparator';
import { boundLineY, calculateBarMidPoint } from '@/components/charts/scrollingBars/barGeometry';
import type { CashFlowTimeframeRow } from './cashFlowTimeframes';

export const LINE_HEIGHT_PT = 160;
const LINE_MARGIN_PT = 2;

type Item = CashFlowTimeframeRow | DividerItem;

const isDivider = (item?: Item): item is DividerItem => !!item && 'beforeSectionIndex' in item;

interface Neighbours {
  current: Item;
  /** To the left. */
  previous?: Item;
  next?: Item;
}

interface Chart {
  /** Newest first, and so are the rows of each. */
  chartSections: readonly { data: readonly CashFlowTimeframeRow[] }[];
  /** The largest magnitudes below and above the zero line. */
  maxExpense: number;
  maxIncome: number;
}

/**
 * Gives the points of the savings line within one cell: from the middle of the cell before it to the middle of the
 * next, so that the pieces of neighbouring cells meet.
 */
export function savingsLineAdapter({ chartSections, maxExpense, maxIncome }: Chart) {
  const zero = calculateBarMidPoint(maxExpense, maxIncome);
  const toY = (savings: number) =>
    boundLineY((zero - (savings / maxIncome) * zero) * LINE_HEIGHT_PT, LINE_HEIGHT_PT, LINE_MARGIN_PT);

  const widthOf = (item?: Item) => (isDivider(item) ? SEPARATOR_WIDTH_PT : ITEM_WIDTH_PT);

  function savingsOf(item?: Item) {
    if (!isDivider(item)) return item?.savings.amount;
    const newer = chartSections[item.beforeSectionIndex]?.data.at(-1);
    const older = chartSections[item.afterSectionIndex]?.data[0];
    return ((newer?.savings.amount ?? 0) + (older?.savings.amount ?? 0)) / 2;
  }

  return ({ current, previous, next }: Neighbours) =>
    [
      { x: -widthOf(previous) / 2, savings: savingsOf(previous) },
      { x: widthOf(current) / 2, savings: savingsOf(current) },
      { x: widthOf(current) + widthOf(next) / 2, savings: savingsOf(next) },
    ].flatMap(({ x, savings }) => (savings === undefined ? [] : [{ x, y: toY(savings) }]));
}
