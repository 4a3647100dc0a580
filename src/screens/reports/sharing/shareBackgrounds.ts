import { resolveColor, type ColorName } from '@/theme/colors';
import type { BaseTheme } from '@/theme/Theme';

/** By the word that a screen reader says. */
export const CHART_SHARE_BACKGROUNDS = {
  gray: 'background.page',
  orange: 'orange9',
  blue: 'blue9',
  green: 'green9',
  yellow: 'yellow9',
  purple: 'purple9',
  pink: 'pink9',
  lime: 'lime9',
} as const satisfies Record<string, ColorName>;

export type ChartShareBackground = { color: string; label: string };

export const getChartShareBackgroundColors = (theme: BaseTheme): ChartShareBackground[] =>
  Object.entries(CHART_SHARE_BACKGROUNDS).map(([label, name]) => ({ color: resolveColor(name, theme), label }));

/** The coloured mark is for the backgrounds on which it can be seen. */
export function getChartShareLogoAppearance({
  background,
  theme: { color, uiTheme, variables },
}: {
  background: string;
  theme: BaseTheme;
}) {
  const isPale =
    background === color.yellow9 ||
    background === color.lime9 ||
    (uiTheme === 'light' && background === variables.color.background.page);
  return isPale ? 'dark' : 'allWhite';
}
