/*
 * Switches the class names to an appearance in the browser and loads the stylesheet.
 */
import { Uniwind } from 'uniwind';
import './browser.css';
import type { UiTheme } from './palettes';

export function applyAppearance(uiTheme: UiTheme) {
  Uniwind.setTheme(uiTheme);
}
