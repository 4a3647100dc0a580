/*
 * Records which biometric kinds the device has and whether notifications are permitted. The
 * setters store what they are given; asking the platform is left to their callers.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

export const NotificationPermissionsState = { Enabled: 'Enabled', Disabled: 'Disabled', Unknown: 'Unknown' } as const;
export type NotificationPermissionsState =
  (typeof NotificationPermissionsState)[keyof typeof NotificationPermissionsState];

interface DeviceState {
  hasFaceId: boolean;
  /** Any other biometric kind: fingerprint, iris. */
  hasTouchId: boolean;
  notificationsEnabled: NotificationPermissionsState;
}

const INITIAL_STATE: DeviceState = {
  hasFaceId: false,
  hasTouchId: false,
  notificationsEnabled: NotificationPermissionsState.Unknown,
};

/**
 * Only the permission is kept between launches. The biometric flags start as false and are read
 * again after `init`; that reading only ever sets true, so a stored true would outlast a kind that
 * is gone.
 */
export const devicePersistConfig = { key: 'device', whitelist: ['notificationsEnabled'] };

export const setHasFaceId = createAction<boolean>('DEVICE/SET_HAS_FACE_ID');
export const setHasTouchId = createAction<boolean>('DEVICE/SET_HAS_TOUCH_ID');
export const setNotificationsEnabled = createAction<NotificationPermissionsState>('DEVICE/SET_NOTIFICATIONS_ENABLED');

export const deviceReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setHasFaceId, (state, { payload }) => {
      state.hasFaceId = payload;
    })
    .addCase(setHasTouchId, (state, { payload }) => {
      state.hasTouchId = payload;
    })
    .addCase(setNotificationsEnabled, (state, { payload }) => {
      state.notificationsEnabled = payload;
    });
});
