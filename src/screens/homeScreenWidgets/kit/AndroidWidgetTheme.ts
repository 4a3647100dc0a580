/*
 * Offers the app's theme to the Android widgets in a form that they can use, with pixel strings
 * turned into numbers. It is computed once, on load, so a later change of theme in the store
 * doesn't alter it.
 */
import { mapValues } from 'es-toolkit';
import type { WidgetColor } from '@/platform/homeScreenWidgetTypes';
import { getTheme } from '@/state/selectors';
import { getStoreIfReady } from '@/state/storeRef';
import { makeTheme } from '@/theme/Theme';
import type { ColorVariables } from '@/theme/variables';

type WidgetColors<Tree> = {
  readonly [Key in keyof Tree]: Tree[Key] extends string ? WidgetColor : WidgetColors<Tree[Key]>;
};

/**
 * Turns "16px" into 16; a fraction would be cut off, not rounded.
 */
const toNumbers = <Name extends string>(sizes: Readonly<Record<Name, string>>) =>
  mapValues(sizes, (size) => parseInt(size, 10));

/**
 * Widget code may load before there is a store, and then the light mobile theme is used.
 */
const store = getStoreIfReady();
const theme = store ? getTheme(store.getState()) : makeTheme({ uiTheme: 'light', platform: 'mobile' });

/** The app's theme as it was when the widgets' code loaded, with the sizes as numbers. */
export const AndroidWidgetTheme = {
  ...theme,
  fontSize: toNumbers(theme.fontSize),
  spacing: toNumbers(theme.spacing),
  radius: toNumbers(theme.radius),
  variables: theme.variables as { readonly color: WidgetColors<ColorVariables> },
};
