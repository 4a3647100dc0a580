import type { Biometrics } from './biometrics';

/** A browser has no biometrics, and nobody passes. */
export const deviceBiometrics: Biometrics = {
  getKinds: () => Promise.resolve([]),
  isEnrolled: () => Promise.resolve(false),
  canAuthenticate: () => Promise.resolve(false),
  authenticate: () => Promise.resolve(false),
};
