// Where every colour is chosen. The app never imports this file: scripts/generateTheme.ts resolves it into
// src/generated/colors.ts and theme.css, which keeps the whole colour library out of the bundle.
import * as radix from '@radix-ui/colors';
import { mix, toHex, transparentize } from 'color2k';

export type ColorPair = readonly [light: string, dark: string];
export type ColorTree = { [name: string]: ColorPair | ColorTree };

type Scale = (step: number) => ColorPair;
type Steps = Record<number, string>;

const stepsOf = (colors: string[]): Steps => Object.fromEntries(colors.map((color, index) => [index + 1, color]));
const listed = (colors: string) => stepsOf(colors.split(' '));

function pairUp(light: Steps, dark: Steps): Scale {
  return (step) => {
    const [lightColor, darkColor] = [light[step], dark[step]];
    if (!lightColor || !darkColor) throw new Error(`A colour scale has no step ${step}`);
    return [lightColor, darkColor];
  };
}

function adapt(light: Record<string, string>, dark: Record<string, string>, lightChanges: Steps = {}): Scale {
  const steps = stepsOf(Object.values(light));
  const stock = pairUp(steps, stepsOf(Object.values(dark)));
  // The stock text step reaches 4.5:1 on white only. Ours also stands on tinted fills, so it is a little deeper.
  const text = toHex(mix(stock(11)[0], stock(12)[0], 0.24));
  return pairUp({ ...steps, 11: text, ...lightChanges }, stepsOf(Object.values(dark)));
}

/** Paper and ink: a warm neutral. */
const gray = pairUp(
  listed('#fcfbf9 #f7f5f1 #f1eee9 #eae6e0 #e4e0d9 #ddd8d0 #d3cdc4 #bfb8ad #8f887d #7d766c #655f56 #231f1a'),
  { ...stepsOf(Object.values(radix.sandDark)), 1: '#0f0e0d', 2: '#151412', 3: '#22211f' },
);

/** Copper, the brand's colour. Its solid step carries white text in both appearances. */
const orange = pairUp(
  listed('#fefcfa #fdf7f1 #fbede2 #f9e0cd #f6d2b8 #f0c1a0 #e6aa82 #da8c59 #b9531a #a94914 #a04311 #4d2612'),
  listed('#15100c #1e1610 #38241a #472a18 #56331b #683f23 #80502e #a5663a #bd571d #ab4c16 #f2a672 #fce0cb'),
);

// The solid steps of the status hues are deepened in the light appearance, where they serve as text and under it.
const red = adapt(radix.ruby, radix.rubyDark, { 9: '#cf3350', 10: '#c02a47' });
const green = adapt(radix.green, radix.greenDark, { 9: '#1d7f54', 10: '#19734b' });
const blue = adapt(radix.blue, radix.blueDark, { 9: '#1b6fc9', 10: '#1664b8' });
const yellow = adapt(radix.amber, radix.amberDark, { 3: '#fdf2d3', 4: '#fbe9b8' });
const sky = adapt(radix.sky, radix.skyDark);
const purple = adapt(radix.purple, radix.purpleDark);
const lime = adapt(radix.lime, radix.limeDark);
const pink = adapt(radix.pink, radix.pinkDark);
const indigo = adapt(radix.indigo, radix.indigoDark);
const teal = adapt(radix.teal, radix.tealDark);
const mint = adapt(radix.mint, radix.mintDark);

export const scales = { gray, orange, yellow, blue, red, green, sky, purple, lime, pink, indigo, teal, mint };

const both = (color: string): ColorPair => [color, color];
const split = ([light]: ColorPair, [, dark]: ColorPair): ColorPair => [light, dark];
const between = (from: ColorPair, to: ColorPair): ColorPair => [
  toHex(mix(from[0], to[0], 0.7)),
  toHex(mix(from[1], to[1], 0.7)),
];
const faded = ([light, dark]: ColorPair, lightAlpha: number, darkAlpha = lightAlpha): ColorPair => [
  transparentize(light, 1 - lightAlpha),
  transparentize(dark, 1 - darkAlpha),
];

const white = both('#ffffff');
const shade = split(gray(12), both('#000000'));
const surface = split(white, gray(3));
// The dark scales' own tints are darker than a card and would look like holes in it, so the hue is mixed into the card.
const tint = (scale: Scale, step: number, share: number): ColorPair => [
  scale(step)[0],
  toHex(mix(surface[1], scale(9)[1], share)),
];
const brightOrange = both('#e07a35');

/** Colours by role. Each is a variable (`background.brandSubtle`) and a class token ("background-brand-subtle"). */
export const roles = {
  content: {
    primary: gray(12),
    secondary: gray(11),
    link: orange(11),
    linkPress: orange(12),
    success: green(11),
    info: blue(11),
    warning: yellow(11),
    danger: red(11),
    error: red(11),
    white,
    black: both(gray(12)[0]),
    brand: orange(11),
    purple: purple(11),
  },
  background: {
    page: gray(2),
    primary: surface,
    primaryHover: split(gray(2), gray(4)),
    // Whole steps would be either too faint on a dark card (skeletons, selections) or the same as `tertiary`.
    secondary: split(gray(3), between(gray(4), gray(5))),
    secondaryHover: split(gray(4), between(gray(5), gray(6))),
    tertiary: split(gray(5), gray(6)),
    tertiaryHover: split(gray(6), gray(7)),
    brand: orange(9),
    brandHover: orange(10),
    brandDisabled: split(orange(7), orange(6)),
    brandSubtle: tint(orange, 3, 0.2),
    info: tint(blue, 3, 0.16),
    infoHover: tint(blue, 4, 0.24),
    success: tint(green, 3, 0.16),
    warning: tint(yellow, 3, 0.13),
    danger: tint(red, 3, 0.16),
    purple: tint(purple, 3, 0.2),
    gradientRed: both('#b23a3f'),
    gradientOrange: orange(9),
    // Opaque: nothing blurs what lies under a toast, so its text would show through.
    frosted: split(white, gray(4)),
  },
  divider: { primary: split(gray(4), gray(5)), secondary: split(gray(3), gray(4)), tertiary: gray(7) },
  border: {
    primary: split(gray(6), gray(7)),
    primaryHover: gray(8),
    secondary: split(gray(4), gray(5)),
    white,
    brand: split(orange(9), orange(11)),
    danger: red(9),
  },
  tag: {
    red: red(9),
    orange: brightOrange,
    yellow: yellow(9),
    lime: split(lime(8), lime(9)),
    mint: split(mint(8), mint(9)),
    sky: split(sky(8), sky(9)),
    green: both(green(9)[1]),
    blue: both(blue(9)[1]),
    indigo: indigo(9),
    purple: purple(9),
    pink: pink(9),
    brown: both(radix.brown.brown9),
  },
  chart: {
    axis: split(gray(5), gray(6)),
    label: gray(11),
    income: green(8),
    incomeActive: green(9),
    fill: {
      blue: ['#3f86d4', '#5a9fe8'],
      green: ['#35996b', '#4cb583'],
      yellow: ['#e5ac35', '#ecbb52'],
      orange: ['#d9733a', '#e88a52'],
      purple: ['#9166c4', '#ab84dc'],
      teal: ['#2a9d9b', '#43b8b4'],
      pink: ['#d4669b', '#e584b3'],
      indigo: ['#5866c9', '#7f8ce6'],
      lime: ['#8fae3f', '#a8c657'],
    },
  },
  progress: {
    background: split(gray(4), gray(6)),
    success: green(9),
    brand: split(orange(9), brightOrange),
    info: blue(9),
    warning: split(yellow(8), yellow(9)),
    danger: red(9),
  },
  creditUtilization: {
    progressGreat: green(9),
    progressGood: green(8),
    progressFair: split(yellow(8), yellow(9)),
    progressBad: split(orange(9), brightOrange),
    progressDangerous: red(9),
  },
  input: {
    defaultBorder: gray(7),
    focusBorder: split(orange(9), orange(11)),
    errorBorder: red(9),
    disabledBorder: gray(5),
    disabledText: gray(10),
  },
  shadow: {
    small: faded(shade, 0.06, 0.3),
    medium: faded(shade, 0.07, 0.35),
    large: faded(shade, 0.14, 0.5),
    inset: faded(shade, 0.08, 0.35),
    card: faded(shade, 0.07, 0.35),
    upcast: faded(shade, 0.06, 0.35),
  },
  overlay: { secondary7: faded(white, 0.25), backdrop: faded(shade, 0.4, 0.6) },
  navBar: {
    primary: { background: surface, tint: gray(12) },
    secondary: { background: gray(2), tint: gray(12) },
  },
  avatar: { border: faded(gray(12), 0.1) },
  creditScore: {
    content: gray(12),
    line: { poor: red(9), fair: brightOrange, good: yellow(9), great: split(lime(8), lime(9)), excellent: green(9) },
  },
  /** How well an institution's connections do, worst first. */
  institutionStatus: { poor: red(9), fair: brightOrange, good: yellow(9), great: green(9) },
  debtPaydown: { comparisonLine: gray(9) },
} satisfies ColorTree;
