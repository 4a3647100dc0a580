import { useLayoutEffect, useMemo, type PropsWithChildren } from 'react';
import { useSelector } from '@/state/hooks';
import { getShowQelOutlines } from '@/state/employee/selectors';
import { getUiThemePreference } from '@/state/persistentUi/selectors';
import { getTheme } from '@/state/selectors';
import { applyAppearance } from './applyAppearance';
import { OutlinesContext } from './outlines';
import { withBorder } from './Theme';
import { ThemeContext } from './themeContext';

export { DarkThemeProvider } from './ThemeScope';

function usePersistedUiTheme() {
  const theme = useSelector(getTheme);
  return useMemo(() => withBorder(theme), [theme]);
}

/** Hands the store's theme to both kits. */
export function ThemeProvider({ children }: PropsWithChildren) {
  const theme = usePersistedUiTheme();
  const followsSystem = useSelector(getUiThemePreference) === 'system';
  const showOutlines = useSelector(getShowQelOutlines);

  // A layout effect, so that class names switch in the same frame as the older kit.
  useLayoutEffect(() => applyAppearance(theme.uiTheme, followsSystem), [theme.uiTheme, followsSystem]);

  return (
    <ThemeContext value={theme}>
      <OutlinesContext value={showOutlines}>{children}</OutlinesContext>
    </ThemeContext>
  );
}
