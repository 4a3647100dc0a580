/*
 * Reads the device's id from the client slice.
 */
import type { RootState } from '../types';

export const getDeviceUUID = (state: RootState) => state.client.deviceUUID;
