import { Appearance } from 'react-native';
import { Uniwind } from 'uniwind';
import type { UiTheme } from './palettes';

/** Switches the class names of the whole app to an appearance. */
export function applyAppearance(uiTheme: UiTheme, followsSystem: boolean) {
  Uniwind.setTheme(uiTheme);
  // Uniwind also pins the native appearance, after which the phone would report no more changes of its own.
  if (followsSystem) Appearance.setColorScheme('auto');
}
