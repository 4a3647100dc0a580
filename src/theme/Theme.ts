/*
 * Builds themes in two steps. `makeTheme` joins the static tokens with the palette and colour
 * variables of one appearance, and `withBorder` then derives the border styles from those colours.
 * The ready light and dark themes are made once, when the module loads.
 */
import { getColorPalette, type LiteralColor, type PaletteKey, type UiTheme } from './palettes';
import { staticTheme } from './tokens';
import { dynamicVariables, makeStaticVariables, type ColorVariables } from './variables';

export type { UiTheme };
export type UiThemePreference = UiTheme | 'system';

/** A theme as the store holds it. Providers add the border set, which makes it a `Theme`. */
export type BaseTheme = typeof staticTheme & {
  readonly uiTheme: UiTheme;
  readonly platform: 'mobile' | 'web';
  readonly color: Readonly<Record<PaletteKey, LiteralColor>>;
  readonly variables: { readonly color: ColorVariables };
};

export type Theme = BaseTheme & { readonly border: ReturnType<typeof makeBorder> };

/**
 * A missing or null system appearance counts as light, and an explicit preference ignores the
 * system altogether.
 */
export function resolveUiTheme(choice: {
  uiThemePreference: UiThemePreference;
  systemUiTheme?: UiTheme | null;
}): UiTheme {
  return choice.uiThemePreference === 'system' ? (choice.systemUiTheme ?? 'light') : choice.uiThemePreference;
}

export function makeTheme({
  uiTheme,
  platform = 'web',
}: {
  uiTheme: UiTheme;
  platform?: BaseTheme['platform'];
}): BaseTheme {
  return {
    ...staticTheme,
    uiTheme,
    platform,
    color: getColorPalette({ uiTheme }),
    variables: makeStaticVariables(dynamicVariables, { uiTheme }),
  };
}

function makeBorder(theme: BaseTheme) {
  // Runs one style function over the three border colours, so a caller gets `border.focus` for all
  // sides and `border.top.focus` for one. The header colour is the same in both appearances.
  const presets = <Style>(toStyle: (color: string) => Style) => ({
    default: toStyle(theme.variables.color.divider.primary),
    focus: toStyle(theme.color.gray5),
    header: toStyle('rgba(0, 40, 100, 0.1)'),
  });
  return {
    ...presets((color) => ({ borderColor: color, borderWidth: 1 })),
    top: presets((color) => ({ borderTopColor: color, borderTopWidth: 1 })),
    bottom: presets((color) => ({ borderBottomColor: color, borderBottomWidth: 1 })),
    left: presets((color) => ({ borderLeftColor: color, borderLeftWidth: 1 })),
    right: presets((color) => ({ borderRightColor: color, borderRightWidth: 1 })),
  };
}

/**
 * Returns a new object at every call, so a component should memoize the result, or everything that
 * reads it from a context renders again.
 */
export const withBorder = (theme: BaseTheme): Theme => ({ ...theme, border: makeBorder(theme) });

/**
 * These stay below `withBorder`, a constant that can't be called before its own line has run. The
 * platform is named because `makeTheme` defaults to "web".
 */
export const lightTheme = withBorder(makeTheme({ uiTheme: 'light', platform: 'mobile' }));
export const darkTheme = withBorder(makeTheme({ uiTheme: 'dark', platform: 'mobile' }));

/** The border set of the light theme. */
export const THEME = lightTheme.border;
