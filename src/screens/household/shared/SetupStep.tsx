import type { ReactNode } from 'react';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody, PageFooter } from '@/components/pages/PageBody';

interface Props {
  title: string;
  subtitle?: string;
  /** The buttons, pinned under the step. */
  footer?: ReactNode;
  children?: ReactNode;
}

/** One step of a set-up whose screen has the top bar. */
export function SetupStep({ title, subtitle, footer, children }: Props) {
  return (
    <>
      <PageBody>
        <OnboardingHeader centered title={title} subtitle={subtitle} />
        {children}
      </PageBody>
      {footer && <PageFooter>{footer}</PageFooter>}
    </>
  );
}
