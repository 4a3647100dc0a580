/*
 * Combines several slices into the app's theme and into the attributes used for feature flags. The
 * theme comes from the chosen preference and the system's setting; the attributes come from the
 * device, the user and the employee view setting. Both final selectors are memoized, so their
 * consumers get the same record until an input changes.
 */
import { createSelector } from '@reduxjs/toolkit';

import { appVersion, isTablet, platformName } from '@/platform/device';
import { makeTheme, resolveUiTheme } from '@/theme/Theme';

import { getViewAsRegularUser } from './employee/selectors';
import { getSystemUiTheme } from './nonPersistentUi/selectors';
import { getUiThemePreference } from './persistentUi/selectors';
import type { RootState } from './types';
import { getSplitUserAttributes } from './user/selectors';

/**
 * Yields a plain value that compares equal when unchanged, which is why `getTheme` can keep its
 * record when the preference changes but the outcome does not.
 */
export const getUiTheme = (state: RootState) =>
  resolveUiTheme({ uiThemePreference: getUiThemePreference(state), systemUiTheme: getSystemUiTheme(state) });

/** The same record for as long as the app stays light, or dark. */
export const getTheme = createSelector([getUiTheme], (uiTheme) => makeTheme({ uiTheme, platform: 'mobile' }));

/**
 * Takes each run of digits in turn: "5.12.3" gives 5, 12 and 3, while "5.12" leaves the patch at
 * 0. `match` returns null when there are no digits, and the empty list then makes all three 0.
 */
const [versionMajor = 0, versionMinor = 0, versionPatch = 0] = appVersion.match(/\d+/g)?.map(Number) ?? [];

type FlagAttributes = ReturnType<typeof getSplitUserAttributes>;

/**
 * Built once, when the module loads, since nothing in it depends on the state.
 */
const DEVICE_ATTRIBUTES: FlagAttributes = {
  platform: 'mobile',
  mobilePlatform: platformName,
  deviceType: isTablet ? 'tablet' : 'mobile',
  version: appVersion,
  versionMajor,
  versionMinor,
  versionPatch,
};

/** What the flag service may target: the device, then the user's own attributes over it. */
export const getSplitAttributes = createSelector(
  [getSplitUserAttributes, getViewAsRegularUser],
  (userAttributes, viewAsRegularUser): FlagAttributes => {
    // The later spread wins, so a user attribute with the same name replaces the device's.
    const attributes = { ...DEVICE_ATTRIBUTES, ...userAttributes };
    // Set after the merge, so that a true among the user's attributes cannot undo it.
    return viewAsRegularUser ? { ...attributes, is_employee: false } : attributes;
  },
);
