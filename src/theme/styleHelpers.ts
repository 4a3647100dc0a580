import { mapValues } from 'es-toolkit';
import { lightTheme, THEME } from './Theme';
import { staticTheme } from './tokens';

export { boxShadow, Shadow } from './shadows';
export { Font, FontMixin } from './typography';

/** The light palette. It does not follow the appearance: prefer `useTheme().color`. */
export const Color = lightTheme.color;
export const COLOR_KEYS = Object.keys(Color);

/** The light border set. It does not follow the appearance: prefer `useTheme().border`. */
export const Border = THEME;

export const Radius = mapValues(staticTheme.radius, (length) => parseInt(length, 10));
export const Gradient = { primary: [Color.redDark, Color.orangeDark] } as const;
export const Header = { headerStyle: { height: 58 } };

export const PositionMixin = { absoluteFill: 'position: absolute; top: 0; left: 0; right: 0; bottom: 0;' };

/** Dims a container that shows sample data in place of the household's own. */
export const placeholderDataOpacityMixin = 'opacity: 0.5;';
