import { use } from 'react';
import { ThemeContext } from 'styled-components/native';
import { lightTheme, type Theme } from './Theme';

/** The theme of the nearest provider. Above every provider (the last-resort error page) it is the light one. */
export function useTheme(): Theme {
  return use(ThemeContext) ?? lightTheme;
}
