/*
 * Settled once, when the module loads, from Expo's device type.
 */
import { DeviceType, deviceType } from 'expo-device';

export const hasTabletScreen = deviceType === DeviceType.TABLET;
