import type { PaletteKey } from '@/theme/palettes';
import type { BaseTheme } from '@/theme/Theme';

export const CHART_SHARE_BACKGROUND_COLOR_KEYS = [
  'grayBackground',
  'orange',
  'blue',
  'green',
  'yellow',
  'purple',
  'pink',
  'lime',
] as const satisfies PaletteKey[];

export type ChartShareBackground = { color: string; label: string };

export const getChartShareBackgroundColors = (colors: BaseTheme['color']): ChartShareBackground[] =>
  CHART_SHARE_BACKGROUND_COLOR_KEYS.map((label) => ({ color: colors[label], label }));

/** The coloured mark is for the backgrounds on which it can be seen. */
export function getChartShareLogoAppearance({
  background,
  theme: { color, uiTheme },
}: {
  background: string;
  theme: Pick<BaseTheme, 'color' | 'uiTheme'>;
}) {
  const isPale =
    background === color.yellow ||
    background === color.lime ||
    (uiTheme === 'light' && background === color.grayBackground);
  return isPale ? 'dark' : 'allWhite';
}
