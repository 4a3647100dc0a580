/*
 * Gathers what a person enters during sign-up, along with the flags that decide which steps are
 * shown around signing in and out. Each action overwrites its own fields and no reducer here
 * clears the others. The slice returns to its initial state when the root reducer drops it at
 * logout, so anything that must outlast a logout has to be dispatched after it.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import type { EndOfAccess } from '@common/rules/signals';

export type SignOutReason = 'sessionEnded' | EndOfAccess;

/**
 * Field names follow the snake case of the user data. The name is not part of it, because the
 * reducer stores that separately.
 */
interface RegistrationProfile {
  birthday?: string | null;
  collaborates_on_finances?: boolean | string | null;
}

interface RegisterState {
  email: string;
  /** The mailed code, once the server has accepted it. */
  code: string;
  name: string;
  profile?: RegistrationProfile;
  /** Keeps the signed-out root for the steps that follow the new user's sign-in. */
  forceShowLoggedOutNavigator: boolean;
  /**
   * Undefined means not answered yet, which differs from a stored false.
   */
  manageFinancesWithPartner?: boolean;
  shouldShowInitialNotificationPermissionRequest: boolean;
  shouldShowPartnerInvite: boolean;
  shouldShowInitialBiometricSetup: boolean;
  isBiometricSetupInProgress: boolean;
  /** Set while the server has ended the sign-in, and not the person. */
  signedOutBecause?: SignOutReason;
  /** Set while somebody has to sign in again, with a form still open that they were filling in. */
  isSessionOver: boolean;
}

/**
 * The three optional fields are left out, so they read as undefined at the start.
 */
const INITIAL_STATE: RegisterState = {
  email: '',
  code: '',
  name: '',
  forceShowLoggedOutNavigator: false,
  shouldShowInitialNotificationPermissionRequest: false,
  shouldShowPartnerInvite: false,
  shouldShowInitialBiometricSetup: false,
  isBiometricSetupInProgress: false,
  isSessionOver: false,
};

export const setRegistrationEmail = createAction<string>('REGISTER/SET_REGISTRATION_EMAIL');
export const verifyEmail = createAction<{ email: string; code: string }>('REGISTER/VERIFY_EMAIL');
export const createProfile = createAction<RegistrationProfile & { name: string }>('REGISTER/CREATE_PROFILE');
/**
 * A sign-up needs this true by the moment the user gets an id, and a log-in needs it false by
 * then; otherwise the wrong navigator would show for a moment.
 */
export const setForceShowLoggedOutNavigator = createAction<boolean>('REGISTER/SET_FORCE_SHOW_LOGGED_OUT_NAVIGATOR');
export const setShouldShowInitialNotificationPermissionsRequest = createAction<boolean>(
  'REGISTER/SET_SHOULD_SHOW_INITIAL_NOTIFICATION_PERMISSIONS_REQUEST',
);
export const setManageFinancesWithPartner = createAction<boolean>('REGISTER/SET_MANAGE_FINANCES_WITH_PARTNER');
export const setShouldShowPartnerInvite = createAction<boolean>('REGISTER/SET_SHOULD_SHOW_PARTNER_INVITE');
export const setShouldShowInitialBiometricSetup = createAction<boolean>(
  'REGISTER/SET_SHOULD_SHOW_INITIAL_BIOMETRIC_SETUP',
);
export const setBiometricSetupInProgress = createAction<boolean>('REGISTER/SET_BIOMETRIC_SETUP_IN_PROGRESS');
export const setIsSessionOver = createAction<boolean>('REGISTER/SET_IS_SESSION_OVER');
/**
 * Takes no undefined, so a reason cannot be withdrawn with this action; it goes when the slice is
 * reset. Dispatched before `logout`, it would be wiped by that reset.
 */
export const setSignedOutBecause = createAction<SignOutReason>('REGISTER/SET_SIGNED_OUT_BECAUSE');

export const registerReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setRegistrationEmail, (state, { payload }) => {
      // Replaces the address alone. A code from an earlier verification stays until `verifyEmail`
      // overwrites it.
      state.email = payload;
    })
    .addCase(verifyEmail, (state, { payload }) => {
      // Address and code are stored in one step, so the code in the state belongs to the address
      // it was accepted for.
      state.email = payload.email;
      state.code = payload.code;
    })
    .addCase(createProfile, (state, { payload: { name, birthday, collaborates_on_finances } }) => {
      state.name = name;
      // Builds a new profile instead of merging, so a birthday missing from this payload ends up
      // undefined even if an earlier one was stored.
      state.profile = { birthday, collaborates_on_finances };
    })
    .addCase(setForceShowLoggedOutNavigator, (state, { payload }) => {
      state.forceShowLoggedOutNavigator = payload;
    })
    .addCase(setShouldShowInitialNotificationPermissionsRequest, (state, { payload }) => {
      state.shouldShowInitialNotificationPermissionRequest = payload;
    })
    .addCase(setManageFinancesWithPartner, (state, { payload }) => {
      state.manageFinancesWithPartner = payload;
    })
    .addCase(setShouldShowPartnerInvite, (state, { payload }) => {
      state.shouldShowPartnerInvite = payload;
    })
    .addCase(setShouldShowInitialBiometricSetup, (state, { payload }) => {
      state.shouldShowInitialBiometricSetup = payload;
    })
    .addCase(setBiometricSetupInProgress, (state, { payload }) => {
      state.isBiometricSetupInProgress = payload;
    })
    .addCase(setIsSessionOver, (state, { payload }) => {
      state.isSessionOver = payload;
    })
    .addCase(setSignedOutBecause, (state, { payload }) => {
      state.signedOutBecause = payload;
    });
});
