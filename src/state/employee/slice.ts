/*
 * Holds the switches with which employees change how the app behaves for them: flag treatments,
 * pins and a set of display and onboarding modes. The two records are edited one flag at a time,
 * while each remaining field is overwritten by its own action. Nothing here checks that the user
 * is an employee.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

interface EmployeeState {
  /** Local treatments by flag name, used in place of the flag service's. */
  featureFlagOverrides: Record<string, string | undefined>;
  /**
   * Kept apart from the overrides: a flag can be pinned without an override, and the reverse.
   */
  featureFlagPins: Record<string, boolean>;
  /** Shows every screen as for a household without accounts. */
  forceEmptyState: boolean;
  viewAsRegularUser: boolean;
  showQelOutlines: boolean;
  /**
   * Three states: true, false, or undefined for no choice, which is why the initial state leaves
   * it out.
   */
  planOnboardingUserIsNew?: boolean;
  demoMode: boolean;
  showGoalsTour: boolean;
  forceRefreshEnabledStatus: boolean;
  skipOnboardingLoggedInRedirect: boolean;
}

const INITIAL_STATE: EmployeeState = {
  featureFlagOverrides: {},
  featureFlagPins: {},
  forceEmptyState: false,
  viewAsRegularUser: false,
  showQelOutlines: false,
  demoMode: false,
  showGoalsTour: false,
  forceRefreshEnabledStatus: false,
  skipOnboardingLoggedInRedirect: false,
};

/**
 * Leaving out `treatment` takes back the override of this one flag.
 */
export const setFeatureFlagOverride = createAction<{ flag: string; treatment?: string }>(
  'EMPLOYEE/SET_FEATURE_FLAG_OVERRIDE',
);
/**
 * Empties the overrides only; pins stay.
 */
export const clearFeatureFlagOverrides = createAction('EMPLOYEE/CLEAR_FEATURE_FLAG_OVERRIDES');
export const setFeatureFlagPin = createAction<{ flag: string; pin: boolean }>('EMPLOYEE/SET_FEATURE_FLAG_PIN');
/**
 * Shares its name with the state's field. In the reducer the bare name is this action creator, and
 * `state.forceEmptyState` is the value.
 */
export const forceEmptyState = createAction<boolean>('EMPLOYEE/FORCE_EMPTY_STATE');
export const setViewAsRegularUser = createAction<boolean>('EMPLOYEE/SET_VIEW_AS_REGULAR_USER');
export const setShowQelOutlines = createAction<boolean>('EMPLOYEE/SET_SHOW_QEL_OUTLINES');
export const setPlanOnboardingUserStatus = createAction<boolean | undefined>(
  'EMPLOYEE/SET_PLAN_ONBOARDING_USER_STATUS',
);
export const setDemoMode = createAction<boolean>('EMPLOYEE/SET_DEMO_MODE');
export const setShowGoalsTour = createAction<boolean>('EMPLOYEE/SET_SHOW_GOALS_TOUR');
export const forceRefreshEnabledStatus = createAction<boolean>('EMPLOYEE/FORCE_REFRESH_ENABLED_STATUS');
export const setSkipOnboardingLoggedInRedirect = createAction<boolean>(
  'EMPLOYEE/SET_SKIP_ONBOARDING_LOGGED_IN_REDIRECT',
);

export const employeeReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setFeatureFlagOverride, (state, { payload }) => {
      // Without a treatment the key remains with the value undefined: a lookup then gives the same
      // as for a flag never overridden, but `Object.keys` still lists it.
      state.featureFlagOverrides[payload.flag] = payload.treatment;
    })
    .addCase(clearFeatureFlagOverrides, (state) => {
      state.featureFlagOverrides = {};
    })
    .addCase(setFeatureFlagPin, (state, { payload }) => {
      // Unpinning stores false and keeps the key, so read the value and not the key's presence.
      state.featureFlagPins[payload.flag] = payload.pin;
    })
    .addCase(forceEmptyState, (state, { payload }) => {
      state.forceEmptyState = payload;
    })
    .addCase(setViewAsRegularUser, (state, { payload }) => {
      state.viewAsRegularUser = payload;
    })
    .addCase(setShowQelOutlines, (state, { payload }) => {
      state.showQelOutlines = payload;
    })
    .addCase(setPlanOnboardingUserStatus, (state, { payload }) => {
      state.planOnboardingUserIsNew = payload;
    })
    .addCase(setDemoMode, (state, { payload }) => {
      state.demoMode = payload;
    })
    .addCase(setShowGoalsTour, (state, { payload }) => {
      state.showGoalsTour = payload;
    })
    .addCase(forceRefreshEnabledStatus, (state, { payload }) => {
      state.forceRefreshEnabledStatus = payload;
    })
    .addCase(setSkipOnboardingLoggedInRedirect, (state, { payload }) => {
      state.skipOnboardingLoggedInRedirect = payload;
    });
});
