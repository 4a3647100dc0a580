import { getTokenColor, type ColorToken } from './colors';
import type { PrimitiveName } from './palettes';
import { useTheme } from './useTheme';

type ReadableToken = ColorToken | PrimitiveName | `--${PrimitiveName}` | 'transparent';

// Both hooks read the tables behind the CSS variables: no style recalculation, and never a frame behind the theme.

/** The value of a colour token in the current theme scope, for places that take no class. */
export function useCSSColorVariable(token: ReadableToken): string {
  return getTokenColor(token, useTheme().uiTheme);
}

export function useCSSColorVariables<const Tokens extends readonly ReadableToken[]>(tokens: Tokens) {
  const { uiTheme } = useTheme();
  return tokens.map((token) => getTokenColor(token, uiTheme)) as { -readonly [Index in keyof Tokens]: string };
}
