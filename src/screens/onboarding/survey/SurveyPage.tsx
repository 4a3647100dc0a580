/*
 * Lays out one survey step: a step bar fed with the current step and the step count, then a
 * centred header, then the question itself as children.
 */
import type { PropsWithChildren } from 'react';
import { AuthPage } from '@/screens/auth/components/AuthPage';
import { OnboardingHeader } from '@/screens/auth/components/OnboardingHeader';
import { StepBar } from '@/screens/auth/components/StepBar';

type Props = PropsWithChildren<{ currentStep: number; stepCount: number; title: string; subtitle?: string }>;

export function SurveyPage({ currentStep, stepCount, title, subtitle, children }: Props) {
  return (
    <AuthPage bar={<StepBar step={currentStep} count={stepCount} />}>
      <OnboardingHeader centered title={title} subtitle={subtitle} />
      {children}
    </AuthPage>
  );
}
