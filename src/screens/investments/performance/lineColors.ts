import type { Theme } from '@/theme/Theme';

export const getLineColors = (theme: Theme) => ({
  own: theme.color.orange,
  benchmark: theme.variables.color.chart.fill.blue,
});
