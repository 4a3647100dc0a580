import { cn, tv } from './classNames';
import { getColorOrVariable, getTokenColor, isSemanticColor, readableColor, rgba } from './colors';
import { color, variables } from './dynamicTheme';
import { newPalette } from './palettes';
import { Shadow } from './shadows';
import { darkTheme, lightTheme, resolveUiTheme } from './Theme';

test.each([
  ['system', undefined, 'light'],
  ['system', 'dark', 'dark'],
  ['light', 'dark', 'light'],
  ['dark', 'light', 'dark'],
] as const)('the preference %s on a system that is %s draws %s', (uiThemePreference, systemUiTheme, expected) => {
  expect(resolveUiTheme({ uiThemePreference, systemUiTheme })).toBe(expected);
});

test.each([
  ['white', '#FFFFFF', newPalette.gray3[1]],
  ['grayLightBackground', newPalette.gray1[0], newPalette.gray2[1]],
  ['teal', ...newPalette.sky9],
  ['navy', '#1348A5', '#0D2C5C'],
  ['textWhite', '#FFFFFF', '#FFFFFF'],
] as const)('the older colour %s is %s in light and %s in dark', (key, light, dark) => {
  expect([color[key]({ theme: lightTheme }), color[key]({ theme: darkTheme })]).toEqual([light, dark]);
});

describe('colour names', () => {
  test.each([lightTheme, darkTheme])('a path, its accessor and its class token agree in $uiTheme', (theme) => {
    const byToken = getTokenColor('background-brand-subtle', theme.uiTheme);
    expect(getColorOrVariable('background.brandSubtle', theme)).toBe(byToken);
    expect(variables.color.background.brandSubtle({ theme })).toBe(byToken);
    expect(getTokenColor('--orange-3', theme.uiTheme)).toBe(theme.color.orange3);
  });

  test.each(['#12B76A', 'content', 'content.primary.length', 'constructor'])('%s names no colour', (name) => {
    expect(getColorOrVariable(name, lightTheme)).toBeUndefined();
    expect(isSemanticColor(name)).toBe(false);
  });
});

test('colour and shadow helpers', () => {
  expect(rgba('#ff8000', 0.5)).toBe('rgba(255, 128, 0, 0.5)');
  expect([readableColor('#ffd278', 'ink', 'paper'), readableColor('#1348a5', 'ink', 'paper')]).toEqual([
    'ink',
    'paper',
  ]);
  expect(Shadow.invertY(Shadow.base).boxShadow).toBe(Shadow.base.boxShadow.replace('4px', '-4px'));
});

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
    expect(cn(['flex-row', [null, 'gap-xs']], { 'gap-sm': true, hidden: false }, false)).toBe('flex-row gap-sm');
  });
});
