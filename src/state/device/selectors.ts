/*
 * Reads the device slice; either biometric kind is enough for local authentication.
 */
import type { RootState } from '../types';

export const getNotificationsEnabled = (state: RootState) => state.device.notificationsEnabled;
export const getDeviceHasFaceId = (state: RootState) => state.device.hasFaceId;

export const getDeviceHasLocalAuth = ({ device }: RootState) => device.hasFaceId || device.hasTouchId;
