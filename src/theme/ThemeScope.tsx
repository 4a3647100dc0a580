/*
 * Forces one appearance on part of the tree. The context serves the older kit and `ScopedTheme`
 * the class names, so both must name the same appearance. The themes are constants, so a new
 * render leaves the context value unchanged.
 */
import type { PropsWithChildren } from 'react';
import { ScopedTheme } from 'uniwind';
import { darkTheme, lightTheme, type UiTheme } from './Theme';
import { ThemeContext } from './themeContext';

/** Draws both kits in one appearance, whatever the user prefers. */
function ThemeScope({ uiTheme, children }: PropsWithChildren<{ uiTheme: UiTheme }>) {
  return (
    <ThemeContext value={uiTheme === 'dark' ? darkTheme : lightTheme}>
      <ScopedTheme theme={uiTheme}>{children}</ScopedTheme>
    </ThemeContext>
  );
}

export function DarkThemeProvider({ children }: PropsWithChildren) {
  return <ThemeScope uiTheme="dark">{children}</ThemeScope>;
}
