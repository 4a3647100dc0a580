/*
 * Frames the steps where the user looks over accounts or goals: a bar with back and Exit, a card
 * with the title and explanation, the step's own content and a Continue button. `AfterUpdate`
 * guards the step as it does the informational ones. The frame handles going back and exiting
 * itself, so a step supplies only its texts, its content, its loading state and where Continue
 * leads.
 */
import type { PropsWithChildren } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useExitMigrationFlow } from '../useExitMigrationFlow';
import { AfterUpdate } from './AfterUpdate';

interface Props {
  /**
   * Each paragraph is its own React key, so they must differ.
   */
  title: string;
  /** Paragraphs. */
  subtitles: readonly string[];
  isLoading?: boolean;
  onContinue: () => void;
}

/** A step of the update with something to look over. */
export function StepFrame({ title, subtitles, isLoading, onContinue, children }: PropsWithChildren<Props>) {
  const { pop } = useNavigation();
  const { handlePressExit, isExiting } = useExitMigrationFlow();
  // While busy, the spinner replaces the card and the children, and Continue is disabled. The
  // children unmount then, so any local state they hold is lost; what must survive belongs in the
  // step itself or on the server.
  const isBusy = isLoading || isExiting;
  return (
    <AfterUpdate>
      <Screen>
        <NavBar
          left={{ icon: 'arrow-left', onPress: () => pop() }}
          right={{ text: 'Exit', onPress: handlePressExit }}
        />
        {isBusy ? (
          <LoadingArea />
        ) : (
          <PageBody>
            <QelView className="gap-2xs rounded-lg bg-background-primary p-default shadow-sm">
              <QelText role="heading" weight="medium">
                {title}
              </QelText>
              {subtitles.map((text) => (
                <QelText key={text} size="sm" color="secondary">
                  {text}
                </QelText>
              ))}
            </QelView>
            {children}
          </PageBody>
        )}
        <PageFooter>
          <QelButton variant="primary" size="lg" disabled={isBusy} onPress={onContinue}>
            Continue
          </QelButton>
        </PageFooter>
      </Screen>
    </AfterUpdate>
  );
}
