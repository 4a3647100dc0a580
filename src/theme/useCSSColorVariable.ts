import { resolveColor, type ColorName, type LiteralColor } from './colors';
import { useTheme } from './useTheme';

// Both hooks read the tables behind the CSS variables: no style recalculation, and never a frame behind the theme.

/** The value of a colour in the current theme scope, for places that take no class. */
export const useCSSColorVariable = (name: ColorName) => resolveColor(name, useTheme());

export function useCSSColorVariables<const Names extends readonly ColorName[]>(names: Names) {
  const theme = useTheme();
  return names.map((name) => resolveColor(name, theme)) as { -readonly [Index in keyof Names]: LiteralColor };
}
