/*
 * Answers each question about biometrics from the device or from an alert with two buttons. The
 * choice waits for `areStandInsOn`, so it is made inside each call and not when the module loads.
 */
import { showAlert } from '@/platform/alert';
import { deviceBiometrics, type Biometrics } from '@/platform/biometrics';

import { areStandInsOn } from './standIns';

const standIn: Biometrics = {
  getKinds: () => Promise.resolve(['touch']),
  isEnrolled: () => Promise.resolve(true),
  canAuthenticate: () => Promise.resolve(true),
  authenticate: (promptMessage) =>
    new Promise((resolve) => {
      // Dismissing the alert counts as failing; otherwise the promise would stay open and the
      // caller would wait forever.
      const fail = () => resolve(false);
      showAlert(
        promptMessage,
        'This question stands in for biometrics.',
        [
          { text: 'Fail', style: 'cancel', onPress: fail },
          { text: 'Pass', onPress: () => resolve(true) },
        ],
        { onDismiss: fail, isAboveCover: true },
      );
    }),
};

const choose = async () => ((await areStandInsOn()) ? standIn : deviceBiometrics);

/** The device's biometrics, or a plain question in a browser whose server has the stand-ins on. */
export const biometrics: Biometrics = {
  getKinds: async () => (await choose()).getKinds(),
  isEnrolled: async () => (await choose()).isEnrolled(),
  canAuthenticate: async () => (await choose()).canAuthenticate(),
  authenticate: async (promptMessage) => (await choose()).authenticate(promptMessage),
};
