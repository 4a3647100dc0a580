import type { Biometrics } from './biometrics';

/** A browser has no biometrics, and nobody passes. */
export const deviceBiometrics: Biometrics = {
  getKinds: () => Promise.resolve([]),
  authenticate: () => Promise.resolve(false),
};
