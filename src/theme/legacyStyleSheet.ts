import type { ImageStyle, TextStyle, ViewStyle } from 'react-native';
import type { Theme } from './Theme';
import { useTheme } from './useTheme';

type NamedStyles = Record<string, ViewStyle | TextStyle | ImageStyle>;
type LegacyStyleSheet<Styles> = (theme: Theme) => Styles;

/** A style sheet that depends on the theme. The factory runs once for each theme. */
export function createLegacyStyleSheet<const Styles extends NamedStyles>(
  factory: (theme: Theme) => Styles,
): LegacyStyleSheet<Styles> {
  const byTheme = new WeakMap<Theme, Styles>();
  return (theme) => {
    const styles = byTheme.get(theme) ?? factory(theme);
    byTheme.set(theme, styles);
    return styles;
  };
}

export function useLegacyStyleSheet<Styles>(sheet: LegacyStyleSheet<Styles>): Styles {
  return sheet(useTheme());
}
