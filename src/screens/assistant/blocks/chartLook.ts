import { formatCurrency, formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import type { Theme } from '@/theme/Theme';
import { formatNumberOptionalDecimals } from '@common/lib/numbers';
import type { ChartData } from './blockDefinitions';

const CHART_COLORS = ['blue', 'green', 'yellow', 'orange', 'purple', 'pink', 'indigo', 'teal', 'red'] as const;

export const CHART_HEIGHT_PX = 250;

/** The colour of a chart's series or slice, by its position. */
export function getChartColor(index: number, { variables: { color } }: Theme) {
  const name = CHART_COLORS[index % CHART_COLORS.length] ?? 'blue';
  return name === 'red' ? color.tag.red : color.chart.fill[name];
}

/** Charts draw how much, whichever way the money went. */
export const getMagnitude = (value = 0) => Math.abs(value);

/** How a chart writes its values, and shorter on an axis. The first series speaks for all. */
export const getValueFormats = ([first]: ChartData['columns']) =>
  first?.valueType === 'currency'
    ? { format: formatCurrency, formatShort: formatCurrencyThousandsDecimal }
    : { format: (value: number) => formatNumberOptionalDecimals(value), formatShort: String };
