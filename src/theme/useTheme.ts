import { use } from 'react';
import { lightTheme, type Theme } from './Theme';
import { ThemeContext } from './themeContext';

/** The theme of the nearest provider. Above every provider (the last-resort error page) it is the light one. */
export function useTheme(): Theme {
  return use(ThemeContext) ?? lightTheme;
}
