import type { Theme } from '@/theme/Theme';
import { OTHER_SERIES_ID } from './reportBars';

const REPORTS_CHART_COLOR_NAMES = [
  'blue',
  'green',
  'yellow',
  'orange',
  'purple',
  'teal',
  'pink',
  'indigo',
  'lime',
] as const;

/**
 * Each with its own colour, such as a business has, or that of its place in the palette. What is left over gets a neutral
 * one: that of its place is also the colour of one of the largest.
 */
export function withChartColors<Item extends { id: string; color?: string }>(
  items: readonly Item[],
  { variables }: Theme,
) {
  const { border, chart } = variables.color;
  return items.map((item, index) => {
    const name = REPORTS_CHART_COLOR_NAMES[index % REPORTS_CHART_COLOR_NAMES.length] ?? 'blue';
    return { ...item, color: item.id === OTHER_SERIES_ID ? border.primaryHover : (item.color ?? chart.fill[name]) };
  });
}
