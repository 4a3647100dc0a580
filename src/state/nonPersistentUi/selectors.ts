/*
 * Reads the system's theme and the state of the iPad split view.
 */
import type { RootState } from '../types';

export const getSystemUiTheme = (state: RootState) => state.nonPersistentUi.systemUiTheme;
export const getIsIpadSplitViewCollapsed = (state: RootState) => state.nonPersistentUi.isIpadSplitViewCollapsed;
