import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useExperimentControl } from '@/lib/flags/useExperimentControl';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch } from '@/state/hooks';
import { setForceShowLoggedOutNavigator, setShouldShowInitialBiometricSetup } from '@/state/register/slice';
import { updateUser } from '@/state/user/slice';
import { useTriggerPostBiometricFlow } from '../prompts/promptChain';
import { useCompleteOnboarding } from './useCompleteOnboarding';

export function useSignupCompletion() {
  const dispatch = useDispatch();
  const { dismissModal } = useNavigation();
  const toast = useToast(QelToast);
  const triggerPostBiometricFlow = useTriggerPostBiometricFlow();
  const { isVariant: offersLock } = useExperimentControl('exp-security-biometric', 'ca', { trackImpression: true });
  const { completeOnboarding } = useCompleteOnboarding({
    track,
    onError: (error) =>
      alertFailedWrite(error, { toast, title: "Your account is ready, but we couldn't save the last step." }),
  });

  async function finishSignup() {
    dispatch(updateUser({ has_completed_onboarding: true }));
    // This brings up the signed-in root, which opens on the dashboard and takes the survey's screens away.
    dispatch(setForceShowLoggedOutNavigator(false));
    // Or else the survey was asked there, after a sign-up that had been cut short.
    dismissModal();
    if (offersLock) dispatch(setShouldShowInitialBiometricSetup(true));
    else triggerPostBiometricFlow();
    await completeOnboarding();
  }

  return { finishSignup };
}
