import type { ComponentProps, ReactNode } from 'react';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody, PageFooter } from '@/components/pages/PageBody';

interface Props extends Pick<ComponentProps<typeof PageBody>, 'isHeld'> {
  title: string;
  subtitle?: string;
  /** The buttons, pinned under the step. */
  footer?: ReactNode;
  children?: ReactNode;
}

/** One step of a set-up whose screen has the top bar. */
export function SetupStep({ title, subtitle, isHeld, footer, children }: Props) {
  return (
    <>
      <PageBody isHeld={isHeld}>
        <OnboardingHeader centered title={title} subtitle={subtitle} />
        {children}
      </PageBody>
      {footer && <PageFooter>{footer}</PageFooter>}
    </>
  );
}
