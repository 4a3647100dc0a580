import * as LocalAuthentication from 'expo-local-authentication';

type BiometricKind = 'face' | 'touch';

export interface Biometrics {
  /** The kinds that the hardware offers; every kind but facial recognition counts as "touch". */
  getKinds(): Promise<BiometricKind[]>;
  /** Whether the person has set up a face or a finger on this device. */
  isEnrolled(): Promise<boolean>;
  /** Whether there is anything to authenticate with, be it only the device's passcode. */
  canAuthenticate(): Promise<boolean>;
  /** Asks the person to prove who they are, with the device's passcode as a fallback. */
  authenticate(promptMessage: string): Promise<boolean>;
}

export const deviceBiometrics: Biometrics = {
  async getKinds() {
    if (!(await LocalAuthentication.hasHardwareAsync())) return [];
    const types = await LocalAuthentication.supportedAuthenticationTypesAsync();
    return types.map((type) => (type === LocalAuthentication.AuthenticationType.FACIAL_RECOGNITION ? 'face' : 'touch'));
  },
  isEnrolled: () => LocalAuthentication.isEnrolledAsync(),
  canAuthenticate: async () =>
    (await LocalAuthentication.getEnrolledLevelAsync()) !== LocalAuthentication.SecurityLevel.NONE,
  async authenticate(promptMessage) {
    const { success } = await LocalAuthentication.authenticateAsync({ promptMessage });
    return success;
  },
};
