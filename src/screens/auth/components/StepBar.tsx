import { NavBarWithProgress } from '@/navigation/bars/NavBarWithProgress';
import { ONBOARDING_STEP_COUNT } from '@common/constants/onboarding';

/** The top bar of a sign-up step. */
export function StepBar({ step, count = ONBOARDING_STEP_COUNT }: { step: number; count?: number }) {
  return <NavBarWithProgress title={`Step ${step} of ${count}`} progress={step / count} />;
}
