import { getCameraPermissionsAsync, requestCameraPermissionsAsync } from 'expo-image-picker';

/**
 * Whether the camera may be used. The system asks the person, unless they have answered for good. To ask it again would put
 * the app into the background on Android, and so lock it.
 */
export const requestCamera = async () =>
  (await getCameraPermissionsAsync()).granted || (await requestCameraPermissionsAsync()).granted;
