/*
 * Reads the dashboard slice; the checklist's height is undefined until one was set.
 */
import type { RootState } from '../types';

export const getDashboardState = (state: RootState) => state.dashboard;
export const getDashboardConfig = (state: RootState) => state.dashboard.config;
export const getChecklistHeight = (state: RootState) => state.dashboard.checklistHeight;
