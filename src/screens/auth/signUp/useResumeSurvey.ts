import { useFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { useStore } from '@/state/hooks';
import { getCode, getForceShowLoggedOutNavigator } from '@/state/register/selectors';
import { getUserName } from '@/state/user/selectors';
import { useOpenSurvey } from './useOpenSurvey';

/** A lost connection rebuilds the signed-out stack; whoever was in the survey is taken back to it. */
export function useResumeSurvey() {
  const store = useStore();
  const openSurvey = useOpenSurvey();

  useFocusOnAppear(() => {
    const state = store.getState();
    if (!getForceShowLoggedOutNavigator(state)) return;
    openSurvey(getCode(state) ? undefined : { name: getUserName(state), skipVerification: true });
  });
}
