import type { PropsWithChildren } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { NavBar } from '@/navigation/bars/NavBar';

/** How each step of the set-up can also be opened by itself, as an editor. */
export interface StepProps {
  showCloseButton?: boolean;
  showNextButton?: boolean;
}

interface FrameProps {
  onClose?: () => void;
  /** Absent, the step has no way on. */
  onNext?: () => void;
  screenError?: React.ComponentProps<typeof Screen>['screenError'];
}

/** One step of setting goals up: the ways out and on, around any content. */
export const SetupFrame = ({ onClose, onNext, screenError, children }: PropsWithChildren<FrameProps>) => (
  <Screen screenError={screenError}>
    <NavBar right={onClose ? { icon: 'x', onPress: onClose } : undefined} />
    {children}
    {onNext && (
      <PageFooter>
        <QelButton variant="primary" size="lg" onPress={onNext}>
          Next
        </QelButton>
      </PageFooter>
    )}
  </Screen>
);

interface Props extends FrameProps {
  title: string;
  subtitle?: string;
}

export const SetupPage = ({ title, subtitle, children, ...frame }: PropsWithChildren<Props>) => (
  <SetupFrame {...frame}>
    <PageBody>
      <OnboardingHeader title={title} subtitle={subtitle} />
      {children}
    </PageBody>
  </SetupFrame>
);
