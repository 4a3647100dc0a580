/*
 * Resolves the app's colours for one appearance, from two sources. The generated scale holds a
 * light and a dark colour for each step, and the older named palette holds plain values.
 * `getColorPalette` first picks one side of every scale pair, then lets the older names point at
 * steps of that picked scale, and merges both into one flat record. A name without a step keeps
 * its own value.
 */
import { mapValues } from 'es-toolkit';
import { newPalette } from '@/generated/colors';

export { newPalette };

export type UiTheme = 'light' | 'dark';
/** A colour that is spelled out instead of named. */
export type LiteralColor = `#${string}` | `rgb${string}` | 'transparent';
export type ColorPair = readonly [light: LiteralColor, dark: LiteralColor];
type ScaleStep = keyof typeof newPalette;

/** Picks the side of a colour pair that an appearance draws. */
export const pickColor = ([light, dark]: ColorPair, uiTheme: UiTheme) => (uiTheme === 'dark' ? dark : light);

/** The older named colours. Most keys are drawn in a step of the scale instead: see `v1PaletteMapping`. */
export const lightPalette = {
  text: '#082864',
  textLight: '#7886A3',
  textWhite: '#FFFFFF',
  navy: '#1348A5',
  navyDark: '#103D8C',
  navyLight: '#2B5AAE',
  navyFocus: '#D0DAED',
  navyBackground: '#E7EDF6',
  orange: '#FF7369',
  orangeDark: '#FF685F',
  orangeLight: '#FF7E73',
  orangeFocus: '#FFE3E1',
  orangeBackground: '#FFF1F0',
  orangeText: '#F05C54',
  yellow: '#FFD278',
  yellowDark: '#FFCE6C',
  yellowLight: '#FFD684',
  yellowFocus: '#FFF6E4',
  yellowBackground: '#FFFAF1',
  yellowText: '#BC883F',
  blue: '#32AAF0',
  blueDark: '#2DA2EE',
  blueLight: '#37B2F1',
  blueFocus: '#D6EEFC',
  blueBackground: '#EAF6FD',
  blueText: '#3D92DE',
  iosDefaultBlue: '#007AFF',
  black: '#082864',
  trueBlack: '#000000',
  grayDark: '#7886A3',
  gray: '#C8D2E1',
  grayLight: '#DAE1EA',
  grayFocus: '#E4E9F0',
  grayBackground: '#F0F4F8',
  grayLightBackground: '#F7F8FB',
  white: '#FFFFFF',
  transparent: 'transparent',
  red: '#F0648C',
  redDark: '#EE5A81',
  redLight: '#F16E97',
  redFocus: '#FCE0E8',
  redBackground: '#FDEFF3',
  redText: '#ED5685',
  green: '#19D2A5',
  greenDark: '#17CE9C',
  greenLight: '#1BD6AE',
  greenFocus: '#D1F6ED',
  greenBackground: '#E8FAF6',
  greenText: '#489D8C',
  teal: '#91DCEB',
  purple: '#6E87F0',
  purpleBackground: '#E2E7FC',
  lime: '#CDDC39',
  limeBackground: '#F5F8D7',
  pink: '#EA80FC',
  pinkBackground: '#FBE6FE',
  indigo: '#3D5AFE',
  indigoBackground: '#D8DEFF',
} as const;

/**
 * Only the three navies differ from the light values. That is enough because most other names take
 * their dark colour from the scale, while the unmapped ones, such as `textWhite`, look the same in
 * both appearances.
 */
const darkPalette: NamedPalette = { ...lightPalette, navy: '#0D2C5C', navyDark: '#082043', navyLight: '#263D5F' };

type OlderName = keyof typeof lightPalette;
type NamedPalette = Record<OlderName, LiteralColor>;
type Mapping = Partial<Record<OlderName, ScaleStep>>;

/** What the app's code may call by its place in the palette: only what has no role, and no other name. */
export type PaletteKey = ScaleStep | 'navy' | 'navyLight' | 'trueBlack' | 'iosDefaultBlue';

/**
 * A name left out here keeps its own value, as `navy`, `textWhite` and `white` do in the light
 * appearance. Names may share a step: `text` and `black` are both `gray12`.
 */
const v1PaletteMapping: Mapping = {
  text: 'gray12',
  textLight: 'gray11',
  orange: 'orange9',
  orangeDark: 'orange10',
  orangeLight: 'orange8',
  orangeFocus: 'orange4',
  orangeBackground: 'orange3',
  orangeText: 'orange11',
  yellow: 'yellow9',
  yellowDark: 'yellow10',
  yellowLight: 'yellow8',
  yellowFocus: 'yellow4',
  yellowBackground: 'yellow3',
  yellowText: 'yellow11',
  blue: 'blue9',
  blueDark: 'blue10',
  blueLight: 'blue8',
  blueFocus: 'blue4',
  blueBackground: 'blue3',
  blueText: 'blue11',
  black: 'gray12',
  grayDark: 'gray10',
  gray: 'gray9',
  grayLight: 'gray7',
  grayFocus: 'gray5',
  grayBackground: 'gray2',
  grayLightBackground: 'gray1',
  red: 'red9',
  redDark: 'red10',
  redLight: 'red8',
  redFocus: 'red4',
  redBackground: 'red3',
  redText: 'red11',
  green: 'green9',
  greenDark: 'green10',
  greenLight: 'green8',
  greenFocus: 'green4',
  greenBackground: 'green3',
  greenText: 'green11',
  teal: 'sky9',
  purple: 'purple9',
  purpleBackground: 'purple3',
  lime: 'lime9',
  limeBackground: 'lime3',
  pink: 'pink9',
  pinkBackground: 'pink3',
  indigo: 'indigo9',
  indigoBackground: 'indigo3',
};

/**
 * Laid over the common mapping in the dark appearance. `white` turns from a fixed value into a
 * step, and `grayLightBackground` moves from `gray1` to `gray2`, where `grayBackground` already
 * is.
 */
export const v1PaletteMappingDarkOverrides: Mapping = { white: 'gray3', grayLightBackground: 'gray2' };

const getV2Palette = (uiTheme: UiTheme) => mapValues(newPalette, (pair) => pickColor(pair, uiTheme));

/**
 * `scale` must already be picked for the same `uiTheme`, since only the choice of mapping is made
 * here.
 */
export function mapV1PaletteToV2(named: NamedPalette, scale: Record<ScaleStep, LiteralColor>, uiTheme: UiTheme) {
  const mapping = uiTheme === 'dark' ? { ...v1PaletteMapping, ...v1PaletteMappingDarkOverrides } : v1PaletteMapping;
  return mapValues(named, (ownValue, key) => {
    const step = mapping[key];
    // In the dark appearance `orangeDark` gives `scale.orange10`, while `navy` has no step and
    // stays '#0D2C5C'.
    return step ? scale[step] : ownValue;
  });
}

export function getColorPalette({ uiTheme }: { uiTheme: UiTheme }): Record<OlderName | ScaleStep, LiteralColor> {
  const scale = getV2Palette(uiTheme);
  // The named colours are spread last, so they would win over a step of the same name.
  return { ...scale, ...mapV1PaletteToV2(uiTheme === 'light' ? lightPalette : darkPalette, scale, uiTheme) };
}
