/*
 * Reads the employee slice, one field for each selector, without defaults or derived values.
 */
import type { RootState } from '../types';

export const getEmployeeState = (state: RootState) => state.employee;
/**
 * The record itself, which Immer replaces only when a case changes it, so its reference is stable
 * between unrelated actions.
 */
export const getFeatureFlagOverrides = (state: RootState) => state.employee.featureFlagOverrides;
export const getFeatureFlagPins = (state: RootState) => state.employee.featureFlagPins;
export const getForceEmptyState = (state: RootState) => state.employee.forceEmptyState;
export const getViewAsRegularUser = (state: RootState) => state.employee.viewAsRegularUser;
export const getShowQelOutlines = (state: RootState) => state.employee.showQelOutlines;
/**
 * Undefined when no status was chosen, which differs from false; a check for falsiness would merge
 * the two.
 */
export const getPlanOnboardingUserIsNew = (state: RootState) => state.employee.planOnboardingUserIsNew;
export const getIsDemoMode = (state: RootState) => state.employee.demoMode;
export const getShowGoalsTour = (state: RootState) => state.employee.showGoalsTour;
export const getForceRefreshEnabledStatus = (state: RootState) => state.employee.forceRefreshEnabledStatus;
export const getSkipOnboardingLoggedInRedirect = (state: RootState) => state.employee.skipOnboardingLoggedInRedirect;
