import { getLuminance, parseToRgba, rgba as toRgba, transparentize as fadeColor } from 'color2k';
import { semantic } from '@/generated/colors';
import { pickColor, type LiteralColor, type PaletteKey, type UiTheme } from './palettes';
import type { BaseTheme } from './Theme';
import { getColorVariable, type ColorPath } from './variables';

export { getColorVariable, semantic, type LiteralColor };

/**
 * A colour as the app's code calls it: by its role ("content.secondary"), or where it has none, by its step on a scale
 * ("blue9"). A colour that is data, such as a tag's, is given literally.
 */
export type ColorName = ColorPath | PaletteKey | LiteralColor;

/** A colour as class names spell it, such as "content-secondary". */
type ColorToken = keyof typeof semantic;

export const isSemanticColor = (value: unknown): value is ColorToken =>
  typeof value === 'string' && Object.hasOwn(semantic, value);

export const getTokenColor = (token: ColorToken, uiTheme: UiTheme) => pickColor(semantic[token], uiTheme);

const isPaletteKey = (name: string, theme: BaseTheme): name is PaletteKey => Object.hasOwn(theme.color, name);

/** The colour of a dotted path or a key of the palette, the older keys too; nothing for anything else. */
export function getColorOrVariable(name: ColorName | null | undefined, theme: BaseTheme): LiteralColor | undefined {
  if (!name) return undefined;
  return isPaletteKey(name, theme) ? theme.color[name] : getColorVariable(name, theme.variables.color);
}

/** The colour of a name, even as class names spell it; a literal colour passes through. */
export const resolveColor = (name: ColorName, theme: BaseTheme): LiteralColor =>
  getColorOrVariable(name, theme) ??
  (isSemanticColor(name) ? getTokenColor(name, theme.uiTheme) : (name as LiteralColor));

/** A colour with the given alpha: `rgba('#ffffff', 0.85)` or `rgba(255, 255, 255, 0.85)`. */
export function rgba(
  ...parts: [color: string, alpha: number] | [red: number, green: number, blue: number, alpha: number]
) {
  if (parts.length === 4) return toRgba(...parts) as LiteralColor;
  const [red, green, blue] = parseToRgba(parts[0]);
  return toRgba(red, green, blue, parts[1]) as LiteralColor;
}

export const transparentize = (color: string, amount: number) => fadeColor(color, amount) as LiteralColor;

// At this luminance black and white text have the same contrast.
const LIGHT_BACKGROUND_LUMINANCE = 0.179;

export const readableColor = (
  background: string,
  onLight: LiteralColor = '#000000',
  onDark: LiteralColor = '#ffffff',
) => (getLuminance(background) > LIGHT_BACKGROUND_LUMINANCE ? onLight : onDark);
