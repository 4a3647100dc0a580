/*
 * Takes the colours of the own line and the benchmark line from the theme.
 */
import type { Theme } from '@/theme/Theme';

export const getLineColors = (theme: Theme) => ({
  own: theme.color.orange9,
  benchmark: theme.variables.color.chart.fill.blue,
});
