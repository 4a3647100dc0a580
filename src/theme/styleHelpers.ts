import { mapValues } from 'es-toolkit';
import { lightTheme, THEME } from './Theme';
import { staticTheme } from './tokens';

export { boxShadow, Shadow } from './shadows';
export { Font } from './typography';

/** The light palette. It does not follow the appearance: prefer `useTheme().color`. */
export const Color = lightTheme.color;
export const COLOR_KEYS = Object.keys(Color);

/** The light border set. It does not follow the appearance: prefer `useTheme().border`. */
export const Border = THEME;

export const Radius = mapValues(staticTheme.radius, (length) => parseInt(length, 10));
export const Gradient = { primary: [Color.red10, Color.orange10] } as const;
export const Header = { headerStyle: { height: 58 } };
