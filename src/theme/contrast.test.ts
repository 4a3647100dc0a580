/*
 * Checks that the foreground and background colours of both themes stand far enough apart to be
 * told from each other. A table of pairings gives two colour names and the least contrast ratio
 * they may have. The test resolves each pair in the light and then the dark theme, and gathers the
 * pairs that fall below their ratio.
 */
import { getContrast } from 'color2k';
import { resolveColor, type ColorName } from './colors';
import { darkTheme, lightTheme } from './Theme';

const TEXT = 4.5;
const GRAPHIC = 3;

const surfaces = ['background.page', 'background.primary', 'background.primaryHover', 'background.secondary'] as const;
const inks = [
  'primary',
  'secondary',
  'link',
  'linkPress',
  'brand',
  'success',
  'info',
  'warning',
  'danger',
  'purple',
] as const;

type Pairing = [foreground: ColorName, background: ColorName, leastContrast: number];

/**
 * The first spread crosses ten inks with four surfaces, which makes 40 pairings.
 */
const pairings: Pairing[] = [
  ...inks.flatMap((ink) => surfaces.map((surface): Pairing => [`content.${ink}`, surface, TEXT])),
  ...(['success', 'info', 'warning', 'danger', 'purple'] as const).map((tone): Pairing => [
    `content.${tone}`,
    `background.${tone}`,
    TEXT,
  ]),
  ...(['red', 'green', 'blue', 'yellow', 'orange'] as const).map((hue): Pairing => [`${hue}11`, `${hue}3`, TEXT]),
  ['content.brand', 'background.brandSubtle', TEXT],
  ['content.secondary', 'background.tertiary', TEXT],
  ['content.white', 'background.brand', TEXT],
  ['content.white', 'background.brandHover', TEXT],
  ['content.white', 'background.gradientRed', TEXT],
  ['chart.label', 'background.primary', TEXT],
  ['input.focusBorder', 'background.primary', GRAPHIC],
  ['input.errorBorder', 'background.primary', GRAPHIC],
  ['background.brand', 'background.primary', GRAPHIC],
];

test.each([lightTheme, darkTheme])('the $uiTheme theme meets WCAG AA', (theme) => {
  const tooFaint = pairings.filter(
    ([foreground, background, least]) =>
      getContrast(resolveColor(foreground, theme), resolveColor(background, theme)) < least,
  );
  // Comparing the list itself with an empty one makes a failure print every pair that fell short.
  expect(tooFaint).toEqual([]);
});
