import { Linking } from 'react-native';

/** Opens the app's page in the system's settings. */
export const openAppSettings = () => Linking.openSettings();
