import { mapValues } from 'es-toolkit';
import type { TextStyle } from 'react-native';
import { isWeb } from '@/platform/device';
import { fontFaces, toBrowserFonts } from './tokens';

/** The most that the system's text-size setting may enlarge any text. */
export const MAX_FONT_SIZE_MULTIPLIER = 1.3;
export const LINE_HEIGHT_MULTIPLIER = 1.5;

export const sizes = {
  tiny: 10,
  xxsmall: 11,
  xsmall: 12,
  small: 14,
  base: 16,
  large: 18,
  xlarge: 20,
  xxlarge: 24,
  jumbo: 30,
};

const sizeStyles = mapValues(sizes, (fontSize) => ({
  fontSize,
  letterSpacing: fontSize < 12 ? 0.5 : 0,
  lineHeight: fontSize * LINE_HEIGHT_MULTIPLIER,
}));

/** The `fontFamily` of each face. A browser is also told where to find emoji. */
export const fontFamilies = mapValues(fontFaces, (face) => (isWeb ? toBrowserFonts(face) : face));

type FaceStyle = { fontFamily: string; fontStyle?: 'italic' };

const upright = (face: keyof typeof fontFaces): FaceStyle => ({ fontFamily: fontFamilies[face] });
const italic = (face: keyof typeof fontFaces): FaceStyle => ({ ...upright(face), fontStyle: 'italic' });

// The older kit has no face heavier than medium.
const faceStyles = {
  book: upright('primary-book'),
  medium: upright('primary-medium'),
  bold: upright('primary-medium'),
  bookItalic: italic('primary-book'),
  mediumItalic: italic('primary-medium'),
  boldItalic: italic('primary-medium'),
  secondaryBook: upright('secondary-book'),
  secondaryMedium: upright('secondary-medium'),
  secondaryBold: upright('secondary-medium'),
  secondaryBookItalic: italic('secondary-book'),
  secondaryMediumItalic: italic('secondary-medium'),
  secondaryBoldItalic: italic('secondary-medium'),
};

export type FontSize = keyof typeof sizes;
export type FontStyle = keyof typeof faceStyles;

const tabular: Pick<TextStyle, 'fontVariant'> = { fontVariant: ['tabular-nums'] };

/** Sizes and faces as style objects: `[Font.small, Font.medium]`. */
export const Font = {
  ...sizeStyles,
  ...faceStyles,
  /** For upper-case labels. */
  spacing: { letterSpacing: 0.5 },
  /** Figures of equal width, for amounts that stand in a column. */
  tabular,
  withSmallLineHeight: <Style extends TextStyle>(style: Style) => ({
    ...style,
    lineHeight: (style.fontSize ?? sizes.base) * 1.2,
  }),
};
