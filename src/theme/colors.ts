import { getLuminance, parseToRgba, rgba as toRgba, transparentize as fadeColor } from 'color2k';
import { semantic } from '@/generated/colors';
import { pickColor, primitive, type PaletteKey, type PrimitiveName, type UiTheme } from './palettes';
import type { BaseTheme } from './Theme';
import { getColorVariable, type ColorPath } from './variables';

export { getColorVariable, semantic };
export type { PaletteKey };

/** A colour as classes spell it, such as "content-secondary". */
export type ColorToken = keyof typeof semantic;
/** A colour as the older kit takes it: a palette key, a dotted path or a literal colour. */
export type ColorName = PaletteKey | ColorPath | (string & {});

export const isSemanticColor = (value: unknown): value is ColorToken =>
  typeof value === 'string' && Object.hasOwn(semantic, value);

const isPaletteKey = (name: string, theme: BaseTheme): name is PaletteKey => Object.hasOwn(theme.color, name);
const isPrimitive = (name: string): name is PrimitiveName => Object.hasOwn(primitive, name);

/** The colour of a palette key or a dotted path; nothing for anything else. */
export function getColorOrVariable(name: ColorName | null | undefined, theme: BaseTheme): string | undefined {
  if (!name) return undefined;
  return isPaletteKey(name, theme) ? theme.color[name] : getColorVariable(name, theme.variables.color);
}

/** The colour of a palette key; anything else passes through. */
export const mapColorFromPallete = (theme: BaseTheme, key: ColorName) =>
  isPaletteKey(key, theme) ? theme.color[key] : key;

/** The colour of a class token or of a step ("orange-9", "--orange-9"); anything else passes through. */
export function getTokenColor(token: string, uiTheme: UiTheme): string {
  if (isSemanticColor(token)) return pickColor(semantic[token], uiTheme);
  const step = token.replace(/^--/, '');
  return isPrimitive(step) ? primitive[step][uiTheme] : token;
}

/** The colour of a name in any of the three spellings; a literal colour passes through. */
export const resolveColor = (name: ColorName | ColorToken, theme: BaseTheme) =>
  getColorOrVariable(name, theme) ?? getTokenColor(name, theme.uiTheme);

/** A colour with the given alpha: `rgba('#ffffff', 0.85)` or `rgba(255, 255, 255, 0.85)`. */
export function rgba(
  ...parts: [color: string, alpha: number] | [red: number, green: number, blue: number, alpha: number]
) {
  if (parts.length === 4) return toRgba(...parts);
  const [red, green, blue] = parseToRgba(parts[0]);
  return toRgba(red, green, blue, parts[1]);
}

export const transparentize = (color: string, amount: number) => fadeColor(color, amount);

// At this luminance black and white text have the same contrast.
const LIGHT_BACKGROUND_LUMINANCE = 0.179;

export const readableColor = (background: string, onLight = '#000000', onDark = '#ffffff') =>
  getLuminance(background) > LIGHT_BACKGROUND_LUMINANCE ? onLight : onDark;
