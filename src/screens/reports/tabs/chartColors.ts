import type { Theme } from '@/theme/Theme';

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

/** Each with its own colour, such as a business has, or that of its place in the palette. */
export function withChartColors<Item extends { color?: string }>(items: readonly Item[], { variables }: Theme) {
  const { fill } = variables.color.chart;
  return items.map((item, index) => {
    const name = REPORTS_CHART_COLOR_NAMES[index % REPORTS_CHART_COLOR_NAMES.length] ?? 'blue';
    return { ...item, color: item.color ?? fill[name] };
  });
}
