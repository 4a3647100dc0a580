/*
 * Lays out the informational steps of the update: a bar, a centred header, a picture and one
 * button. `AfterUpdate` wraps the page, so the step appears only once there is a finished draft to
 * look over. Navigation and writes stay with the caller, who passes them in as callbacks.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { Confetti } from '@/components/kit/motion/Confetti';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { NavBar } from '@/navigation/bars/NavBar';
import type { GoalsUpdateFeature } from '@common/copy/goalsUpdate';
import { AfterUpdate } from './AfterUpdate';
import { Illustration } from '@/screens/earlierGoals/components/Illustration';

interface Props {
  copy: GoalsUpdateFeature;
  buttonText?: string;
  /**
   * Shown as the button's loading state; the rest of the page stays in place.
   */
  isPending?: boolean;
  showConfetti?: boolean;
  onContinue: () => void;
  onGoBack: () => void;
  /**
   * Without it the bar has no Exit button.
   */
  onExit?: () => void;
}

/** A step of the update that only tells something. */
export function SavingsGoalsMigrateIntroLayout({
  copy,
  buttonText = 'Continue',
  isPending,
  showConfetti,
  onContinue,
  onGoBack,
  onExit,
}: Props) {
  // The header takes a single subtitle, so the description's paragraphs are joined with spaces
  // into one running text.
  return (
    <AfterUpdate>
      <Screen>
        <NavBar left={{ icon: 'arrow-left', onPress: onGoBack }} right={onExit && { text: 'Exit', onPress: onExit }} />
        <PageBody>
          <OnboardingHeader centered title={copy.header} subtitle={copy.description.join(' ')} />
          <Illustration name={copy.fileName} />
        </PageBody>
        <PageFooter>
          <QelButton variant="primary" size="lg" isLoading={isPending} onPress={onContinue}>
            {buttonText}
          </QelButton>
        </PageFooter>
        {showConfetti && <Confetti />}
      </Screen>
    </AfterUpdate>
  );
}
