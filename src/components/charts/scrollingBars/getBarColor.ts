import { rgba } from '@/theme/colors';
import type { Theme } from '@/theme/Theme';

type Bar = { amount: number; isActive: boolean; isIncome: boolean; theme: Theme };

/** Green for money that came in, red for money that went out. `amount` counts in its category's own direction. */
export function getBarColor({ amount, isActive, isIncome, theme }: Bar) {
  const cameIn = isIncome === amount >= 0;
  const color = cameIn ? theme.variables.color.chart.incomeActive : theme.color.red9;
  return isActive ? color : rgba(color, 0.5);
}
