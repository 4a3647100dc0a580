/*
 * Keeps the choice of backend, the switch for the app lock and the user that an employee acts as.
 * Each action overwrites the fields it covers with its payload and checks nothing, so a caller
 * passes the full new value.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

export type Environment = 'production' | 'staging' | 'local' | 'custom';

interface AppSettingsState {
  /** Not set means production. */
  environment?: Environment;
  customBackendEndpoint?: string;
  isLocalAuthenticationEnabled: boolean;
  /** The user whom an employee acts as. */
  actAsUserId?: string;
  actAsUserExternalId?: string;
}

const INITIAL_STATE: AppSettingsState = { isLocalAuthenticationEnabled: false };

export const changeBackendEndpoint = createAction<Pick<AppSettingsState, 'environment' | 'customBackendEndpoint'>>(
  'APP_SETTINGS/CHANGE_BACKEND_ENDPOINT',
);
/** Sets the app lock to the given value; it does not flip it. */
export const toggleLocalAuthenticationEnabled = createAction<boolean>(
  'APP_SETTINGS/TOGGLE_LOCAL_AUTHENTICATION_ENABLED',
);
export const setActAsUserId = createAction<string | undefined>('APP_SETTINGS/SET_ACT_AS_USER_ID');
export const setActAsUserExternalId = createAction<string | undefined>('APP_SETTINGS/SET_ACT_AS_USER_EXTERNAL_ID');

export const appSettingsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(changeBackendEndpoint, (state, { payload }) => {
      // Both fields are written each time: a payload of `{ environment: 'staging' }` also drops a
      // custom endpoint that was set earlier.
      state.environment = payload.environment;
      state.customBackendEndpoint = payload.customBackendEndpoint;
    })
    .addCase(toggleLocalAuthenticationEnabled, (state, { payload }) => {
      state.isLocalAuthenticationEnabled = payload;
    })
    .addCase(setActAsUserId, (state, { payload }) => {
      state.actAsUserId = payload;
      // The two ids must never name different users.
      state.actAsUserExternalId = undefined;
    })
    .addCase(setActAsUserExternalId, (state, { payload }) => {
      // Comes after `setActAsUserId` when both ids are set, since that case clears this one; in
      // the other order the external id is lost.
      state.actAsUserExternalId = payload;
    });
});
