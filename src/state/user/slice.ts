/*
 * Holds the signed-in user, with the token and the two expiry dates. Log-in, fetch and update all
 * merge a partial user into the current one, whereas the session actions touch just their own
 * fields. Logging out returns everything to the initial state, whose null id stands for signed
 * out.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import type { UserHouseholdRole } from '@common/generated/graphql';

export interface UserState {
  /** Set means signed in, whatever the token. */
  id: string | null;
  /** The id under which analytics, flags and error reports know the user. */
  external_id: string | null;
  created_at: string | null;
  name: string;
  display_name: string | null;
  email: string;
  timezone: string | null;
  /** Kept in the secure storage, never with the rest of the stored state. */
  token: string | null;
  /**
   * ISO text, like the other dates here, which keeps the state serializable; the selectors do the
   * parsing.
   */
  tokenExpiration: string | null;
  session_expires_at: string | null;
  birthday: string | null;
  household: { id: string; external_id: string } | null;
  is_demo: boolean;
  is_temporary_demo: boolean;
  household_role: UserHouseholdRole | null;
  has_completed_onboarding: boolean;
  /**
   * Read without a null check by the selectors, so it has to be present from the start and
   * complete in a payload that carries it.
   */
  other_info: { is_superuser: boolean; is_employee: boolean };
  split_attributes: Record<string, string | number | boolean | null>;
  hasFetchedUser?: boolean;
}

export const INITIAL_STATE: UserState = {
  id: null,
  external_id: null,
  created_at: null,
  name: '',
  display_name: null,
  email: '',
  timezone: null,
  token: null,
  tokenExpiration: null,
  session_expires_at: null,
  birthday: null,
  household: null,
  is_demo: false,
  is_temporary_demo: false,
  household_role: null,
  has_completed_onboarding: false,
  other_info: { is_superuser: false, is_employee: false },
  split_attributes: {},
};

export const login = createAction<Partial<UserState> & { signedUpAndVerified?: boolean }>('USER/LOGIN');
/**
 * Marks the user as fetched, which `updateUser` does not do; a local edit is no proof that the
 * server's data has arrived.
 */
export const fetchUser = createAction<Partial<UserState>>('USER/FETCH_USER');
export const updateUser = createAction<Partial<UserState>>('USER/UPDATE_USER');
/** Signs out on this device alone and resets most slices; `logoutAction` tells the server first. */
export const logout = createAction('USER/LOGOUT');
export const setTokenExpiration = createAction<string | null>('SESSION/SET_TOKEN_EXPIRATION');
export const setSessionExpiresAt = createAction<string | null>('SESSION/SET_SESSION_EXPIRES_AT');
/**
 * Ends the use of the token without signing out: the id and the rest of the user stay.
 */
export const deleteToken = createAction('SESSION/DELETE_TOKEN');

export const userReducer = createReducer(INITIAL_STATE, (builder) => {
  // The merges are shallow. Fields missing from the payload keep their value, but one that is
  // present replaces the old value entirely, even with null or undefined, and a nested record such
  // as `other_info` is swapped as a whole.
  builder
    .addCase(login, (state, { payload }) => ({ ...state, ...payload, hasFetchedUser: true }))
    .addCase(fetchUser, (state, { payload }) => ({ ...state, ...payload, hasFetchedUser: true }))
    .addCase(updateUser, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(logout, () => INITIAL_STATE)
    .addCase(setTokenExpiration, (state, { payload }) => {
      state.tokenExpiration = payload;
    })
    .addCase(setSessionExpiresAt, (state, { payload }) => {
      state.session_expires_at = payload;
    })
    .addCase(deleteToken, (state) => {
      // The expiry goes with the token it describes, while `session_expires_at` is left as it is.
      state.token = null;
      state.tokenExpiration = null;
    });
});
