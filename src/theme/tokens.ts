// Read by scripts/generateTheme.ts as well as by the app, so this file imports nothing.

/** The spacing scale in points, under the names that classes use ("p-xl", "gap-sm"). */
export const spacePx = {
  '3xs': 2,
  '2xs': 4,
  xs: 8,
  sm: 12,
  md: 14,
  default: 16,
  lg: 20,
  xl: 24,
  '2xl': 32,
  '3xl': 40,
  '4xl': 48,
  gutter: 16,
} as const;

/** Corner radii in points, under the names that classes use ("rounded-lg"). */
export const radiusPx = {
  xs: 4,
  sm: 6,
  md: 8,
  default: 12,
  lg: 12,
  xl: 16,
  '2xl': 24,
  round: 9999,
  pill: 500,
} as const;

/** From here on a window is wide, as for classes that begin with "md:". */
export const wideWindowPx = 768;

/** The widest that a column grows on a large screen, under the names that classes use ("max-w-form"). */
export const columnPx = {
  page: 880,
  /** As wide as the cards of a page. */
  list: 880 - 2 * spacePx.gutter,
  form: 560,
  /** A few lines and a button or two. */
  prompt: 440,
  /** The same, for a box that holds the side padding too. */
  'prompt-padded': 440 + 2 * spacePx.xl,
} as const;

/** The text classes. Large sizes are tracked tighter, as the sans face is drawn for reading sizes. */
export const textScale = {
  '2xs': { fontSize: 10, lineHeight: 14, letterSpacing: 0.1 },
  xs: { fontSize: 12, lineHeight: 16, letterSpacing: 0 },
  sm: { fontSize: 14, lineHeight: 20, letterSpacing: 0 },
  base: { fontSize: 16, lineHeight: 24, letterSpacing: 0 },
  lg: { fontSize: 18, lineHeight: 26, letterSpacing: -0.15 },
  '20': { fontSize: 20, lineHeight: 28, letterSpacing: -0.25 },
  xl: { fontSize: 24, lineHeight: 32, letterSpacing: -0.4 },
  '2xl': { fontSize: 30, lineHeight: 38, letterSpacing: -0.6 },
  '3xl': { fontSize: 40, lineHeight: 48, letterSpacing: -0.9 },
} as const;

/** Each face is a family of its own: never set a font weight beside it. */
export const fontFaces = {
  'primary-book': 'QuorvanSans-Book',
  'primary-medium': 'QuorvanSans-Medium',
  'primary-bold': 'QuorvanSans-Bold',
  'secondary-book': 'QuorvanSerif-Book',
  'secondary-medium': 'QuorvanSerif-Medium',
  'secondary-bold': 'QuorvanSerif-Medium',
} as const;

export type FontFaceName = (typeof fontFaces)[keyof typeof fontFaces];

export const EMOJI_FONT = 'QuorvanEmoji';

/** What a browser draws a face's text with. Our own emoji come last: a system that has some never fetches them. */
export const toBrowserFonts = (face: FontFaceName) =>
  `${face}, Apple Color Emoji, Segoe UI Emoji, Noto Color Emoji, ${EMOJI_FONT}`;

/** The code points that a browser loads at the start: Western letters, punctuation, the euro, arrows and the minus. */
export const COMMON_CHARACTERS = [
  [0x20, 0xff],
  [0x2009, 0x200a],
  [0x2010, 0x203a],
  [0x20ac, 0x20ac],
  [0x2122, 0x2122],
  [0x2190, 0x2193],
  [0x2212, 0x2212],
] as const;

/** Further alphabets and currency signs. Emoji are left out, so that they never make a browser fetch a font. */
export const RARE_CHARACTERS = [
  [0x100, 0x52f],
  [0x1e00, 0x1fff],
  [0x20a0, 0x20ab],
  [0x20ad, 0x20bf],
] as const;

/** The shadow classes: their geometry, and the colour token that they are cast in. */
export const shadowScale = {
  sm: ['0 1px 2px', 'shadow-small'],
  md: ['0 2px 6px', 'shadow-medium'],
  lg: ['0 8px 24px', 'shadow-large'],
  upcast: ['0 -2px 8px', 'shadow-upcast'],
  inset: ['inset 0 2px 4px', 'shadow-inset'],
} as const;

const px = <Points extends number>(points: Points) => `${points}px` as const;

/** The tokens that do not depend on the appearance, as lengths. */
export const staticTheme = {
  spacing: {
    zero: px(0),
    px: px(1),
    xxxsmall: px(spacePx['3xs']),
    xxsmall: px(spacePx['2xs']),
    xsmall: px(spacePx.xs),
    small: px(spacePx.sm),
    medium: px(spacePx.md),
    default: px(spacePx.default),
    '-default': px(-spacePx.default),
    large: px(spacePx.lg),
    xlarge: px(spacePx.xl),
    xxlarge: px(spacePx['2xl']),
    xxxlarge: px(spacePx['3xl']),
    xxxxlarge: px(spacePx['4xl']),
    gutter: px(spacePx.gutter),
  },
  radius: {
    none: px(0),
    xxsmall: px(radiusPx.xs),
    xsmall: px(radiusPx.sm),
    small: px(radiusPx.md),
    medium: px(radiusPx.lg),
    default: px(radiusPx.default),
    large: px(radiusPx.xl),
    round: px(radiusPx.round),
    pill: px(radiusPx.pill),
  },
  fontSize: {
    xxsmall: px(11),
    xsmall: px(12),
    small: px(14),
    base: px(16),
    large: px(18),
    xlarge: px(20),
    xxlarge: px(24),
    xxxlarge: px(30),
  },
  fontWeight: { book: '400', medium: '500', bold: '600' },
  fontFamily: { primary: fontFaces['primary-book'], secondary: fontFaces['secondary-book'] },
  transition: { defaultDurationMs: 200 },
  breakPoints: { sm: 576 },
  backgroundBlur: { small: px(8), medium: px(16), large: px(32) },
} as const;
