import { showAlert } from '@/platform/alert';
import { deviceBiometrics, type Biometrics } from '@/platform/biometrics';

import { settings } from './settings';

const standIn: Biometrics = {
  getKinds: () => Promise.resolve(['touch']),
  authenticate: (promptMessage) =>
    new Promise((resolve) => {
      const fail = () => resolve(false);
      showAlert(
        promptMessage,
        'This build has a stand-in for biometrics.',
        [
          { text: 'Fail', style: 'cancel', onPress: fail },
          { text: 'Pass', onPress: () => resolve(true) },
        ],
        { onDismiss: fail },
      );
    }),
};

/** The device's biometrics, or a plain question in a build that is set up for trying the lock without them. */
export const biometrics = settings.useBiometricStandIn ? standIn : deviceBiometrics;
