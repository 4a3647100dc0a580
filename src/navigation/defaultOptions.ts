/*
 * Sets the options that screens fall back on for their bars, tabs, background and modal style. The
 * fixed part is built once, and each call adds bar styles for the given theme before handing the
 * whole to the layer.
 */
import type { BaseTheme } from '@/theme/Theme';
import { Font } from '@/theme/typography';
import { getNavBarStyles, getStatusBarStyles, toColorPair } from './barStyles';
import { setLayerDefaults } from './layer/items';
import { combineOptions } from './layer/options';
import type { Options } from './layer/types';

/**
 * These pairs are made once at load, without a theme, and later calls of setDefaultOptions reuse
 * them.
 */
const white = toColorPair('background.primary');
const primary = toColorPair('content.primary');
const secondary = toColorPair('content.secondary');

const DEFAULTS: Options = {
  layout: { backgroundColor: white, componentBackgroundColor: white },
  topBar: {
    noBorder: true,
    backButton: { icon: 'arrow-left' },
    title: { alignment: 'center', fontFamily: Font.medium.fontFamily, fontSize: Font.large.fontSize },
  },
  bottomTab: {
    textColor: secondary,
    iconColor: secondary,
    selectedTextColor: primary,
    selectedIconColor: primary,
    fontFamily: Font.medium.fontFamily,
    fontSize: Font.xxsmall.fontSize,
    popToRoot: true,
  },
  bottomTabs: { backgroundColor: white, borderColor: toColorPair('divider.primary') },
  modalPresentationStyle: 'formSheet',
};

/** The options of every screen that is shown from now on, under its own. */
export function setDefaultOptions(theme: BaseTheme) {
  // The status bar styles depend on the theme passed in, so a new theme needs another call.
  const bars = { topBar: getNavBarStyles().primary, statusBar: getStatusBarStyles(theme).primary };
  setLayerDefaults(combineOptions(bars, DEFAULTS));
}
