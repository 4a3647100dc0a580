/*
 * Turns each named bar style into options for the top bar and the status bar. The table of colours
 * is resolved once, as the module loads, for both appearances. Top bars therefore need no theme,
 * while the status bar asks for the current one to choose its style.
 */
import { mapValues } from 'es-toolkit';
import { resolveColor, type ColorName } from '@/theme/colors';
import { darkTheme, lightTheme, type BaseTheme } from '@/theme/Theme';
import type { ColorPair, StatusBarStyle, TopBarOptions } from './layer/types';
import type { NavBarStyle } from './route';

export type ThemeColor = ColorName | ((theme: BaseTheme) => ColorName);

/** A colour in both appearances, as the layer takes it. */
export function toColorPair(color: ThemeColor): ColorPair {
  // A function may name a different colour for each theme; a plain name is looked up in both.
  const resolve = (theme: BaseTheme) => resolveColor(typeof color === 'function' ? color(theme) : color, theme);
  return { light: resolve(lightTheme), dark: resolve(darkTheme) };
}

const bar = (background: ThemeColor, tint: ThemeColor) => ({
  background: toColorPair(background),
  tint: toColorPair(tint),
});

const BAR_COLORS = {
  primary: bar('navBar.primary.background', 'navBar.primary.tint'),
  secondary: bar('navBar.secondary.background', 'navBar.secondary.tint'),
  white: bar('background.primary', 'content.primary'),
  trueBlack: bar('trueBlack', 'content.white'),
} satisfies Record<NavBarStyle, unknown>;

export function getNavBarStyles(): Record<NavBarStyle, TopBarOptions> {
  return mapValues(BAR_COLORS, ({ background, tint }) => ({
    background: { color: background },
    title: { color: tint },
    backButton: { color: tint },
    leftButtonColor: tint,
    rightButtonColor: tint,
  }));
}

export function getStatusBarStyles(theme: BaseTheme) {
  return mapValues(BAR_COLORS, ({ background }, name) => {
    // 'light' goes with a dark bar. `trueBlack` needs it in the light theme too, where `white`
    // gets 'dark'.
    const style: StatusBarStyle = name === 'trueBlack' || theme.uiTheme === 'dark' ? 'light' : 'dark';
    return { backgroundColor: background, style };
  });
}
