/*
 * Draws nothing; it passes a colour and style to the navigation layer for the screen whose context
 * it reads, and again whenever one of them changes.
 */
import { useEffect } from 'react';
import { layer } from '@/navigation/layer/commands';
import { useNavigationContextSafe } from '@/navigation/NavigationContext';
import type { LiteralColor } from '@/theme/colors';
import type { UiTheme } from '@/theme/Theme';
import { useTheme } from '@/theme/useTheme';

/**
 * Dark content needs both the request and a theme other than dark; in the dark theme the answer is
 * 'light' even when `darkContent` is true.
 */
const getStatusBarStyle = (uiTheme: UiTheme, darkContent?: boolean) =>
  darkContent && uiTheme !== 'dark' ? 'dark' : 'light';

/** Sets the status bar of the screen that it stands in. */
export function StatusBar({ backgroundColor, darkContent }: { backgroundColor?: LiteralColor; darkContent?: boolean }) {
  const componentId = useNavigationContextSafe()?.componentId;
  const style = getStatusBarStyle(useTheme().uiTheme, darkContent);

  useEffect(() => {
    if (componentId) layer.mergeOptions(componentId, { statusBar: { backgroundColor, style } });
  }, [componentId, backgroundColor, style]);

  return null;
}
