import { disableGestures } from '@/navigation/presets';
import { useNavigation } from '@/navigation/useNavigation';
import { FinancialPrioritiesScreenRoute } from '@/screens/onboarding/routes';

/** The account exists by now, so there is nothing to go back to. */
const NO_WAY_BACK = { ...disableGestures, topBar: { backButton: { visible: false } } };

/** Hands a new member on to the survey, whose last step ends the sign-up. The props are for Apple and Google. */
export function useOpenSurvey() {
  const { push } = useNavigation();
  return (props?: { name: string; skipVerification: true }) => push(FinancialPrioritiesScreenRoute, props, NO_WAY_BACK);
}
