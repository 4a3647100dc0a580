/*
 * Holds the system's colour scheme and whether the iPad split view is collapsed, each changed by
 * an action of its own.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import { getSystemAppearance, type ColorScheme } from '@/platform/appearance';

interface NonPersistentUiState {
  systemUiTheme?: ColorScheme;
  isIpadSplitViewCollapsed: boolean;
}

/**
 * The scheme is read once, when the module loads. A later change by the system reaches the state
 * only through `setSystemUiTheme`.
 */
const INITIAL_STATE: NonPersistentUiState = {
  systemUiTheme: getSystemAppearance(),
  isIpadSplitViewCollapsed: false,
};

/**
 * An undefined payload is allowed and clears the scheme.
 */
export const setSystemUiTheme = createAction<ColorScheme | undefined>('NON_PERSISTENT_UI/SET_SYSTEM_UI_THEME');
export const setIsIpadSplitViewCollapsed = createAction<boolean>('NON_PERSISTENT_UI/SET_IS_IPAD_SPLIT_VIEW_COLLAPSED');

export const nonPersistentUiReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setSystemUiTheme, (state, { payload }) => {
      state.systemUiTheme = payload;
    })
    .addCase(setIsIpadSplitViewCollapsed, (state, { payload }) => {
      state.isIpadSplitViewCollapsed = payload;
    });
});
