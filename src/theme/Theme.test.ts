/*
 * Checks how a theme is chosen, how colour names become colours and how conflicting classes are
 * merged. Most colour cases run against the light and the dark theme, since a name must resolve in
 * both. Plain strings are cast to `ColorName` where a case feeds in a name that the type might
 * refuse.
 */
import { cn, tv } from './classNames';
import { getColorOrVariable, isSemanticColor, readableColor, resolveColor, rgba, type ColorName } from './colors';
import { newPalette } from './palettes';
import { Shadow } from './shadows';
import { darkTheme, lightTheme, resolveUiTheme } from './Theme';

// The system's appearance counts only under the preference "system", and an unknown one falls back
// to light.
test.each([
  ['system', undefined, 'light'],
  ['system', 'dark', 'dark'],
  ['light', 'dark', 'light'],
  ['dark', 'light', 'dark'],
] as const)('the preference %s on a system that is %s draws %s', (uiThemePreference, systemUiTheme, expected) => {
  expect(resolveUiTheme({ uiThemePreference, systemUiTheme })).toBe(expected);
});

// Each row holds a name and its light and dark colour. `sky9` is such a pair already, so it is
// spread into the row.
test.each([
  ['white', '#FFFFFF', newPalette.gray3[1]],
  ['grayLightBackground', newPalette.gray1[0], newPalette.gray2[1]],
  ['teal', ...newPalette.sky9],
  ['navy', '#1348A5', '#0D2C5C'],
  ['textWhite', '#FFFFFF', '#FFFFFF'],
])('the older name %s is still %s in light and %s in dark', (name, light, dark) => {
  const colors = [lightTheme, darkTheme].map((theme) => getColorOrVariable(name as ColorName, theme));
  expect(colors).toEqual([light, dark]);
});

// The third spelling is the colour itself, which `resolveColor` passes through because no name
// matches it.
test.each([lightTheme, darkTheme])('a role has one colour under every spelling in $uiTheme', (theme) => {
  const { brandSubtle } = theme.variables.color.background;
  const spellings = ['background.brandSubtle', 'background-brand-subtle', brandSubtle] as ColorName[];
  expect(spellings.map((name) => resolveColor(name, theme))).toEqual([brandSubtle, brandSubtle, brandSubtle]);
});

test('a misspelt name fails the type check', () => {
  // @ts-expect-error: only the theme's own names and literal colours are allowed.
  expect(getColorOrVariable('content.secondry', lightTheme)).toBeUndefined();
});

// A literal colour is no name here; only `resolveColor` lets it through. "content" is a group of
// colours, and "constructor" would be found on any plain object if inherited properties counted.
test.each(['#12B76A', 'content', 'content.primary.length', 'constructor'])('%s names no colour', (name) => {
  expect(getColorOrVariable(name as ColorName, lightTheme)).toBeUndefined();
  expect(isSemanticColor(name)).toBe(false);
});

test('colour and shadow helpers', () => {
  expect(rgba('#ff8000', 0.5)).toBe('rgba(255, 128, 0, 0.5)');
  // The luminance of the first lies above 0.179 and gets black text; that of the second is about
  // 0.08 and gets white.
  expect([readableColor('#ffd278'), readableColor('#1348a5')]).toEqual(['#000000', '#ffffff']);
  expect(Shadow.invertY(Shadow.base).boxShadow).toBe(Shadow.base.boxShadow.replace('4px', '-4px'));
});

// Size and colour share the prefix "text-" yet must not push each other out. "pb-0" narrows one
// side only, so "p-xl" before it stays.
describe('merging classes', () => {
  test.each([
    ['text-20 text-content-primary text-center', 'text-20 text-content-primary text-center'],
    ['text-xs text-content-primary text-2xs text-content-secondary', 'text-2xs text-content-secondary'],
    ['p-default p-xl pb-0', 'p-xl pb-0'],
    ['font-primary-book font-secondary-medium', 'font-secondary-medium'],
    ['border border-divider-primary rounded-default rounded-pill', 'border border-divider-primary rounded-pill'],
    ['shadow-upcast shadow-none', 'shadow-none'],
  ])('"%s" keeps "%s"', (given, kept) => {
    expect(cn(given)).toBe(kept);
    expect(tv({ base: given })()).toBe(kept);
  });

  test('takes lists, records and conditions', () => {
    // The list gives "flex-row gap-xs" and the record "gap-sm", which then replaces "gap-xs";
    // falsy entries add nothing.
    expect(cn(['flex-row', [null, 'gap-xs']], { 'gap-sm': true, hidden: false }, false)).toBe('flex-row gap-sm');
  });
});
