/*
 * Congratulates the user, shows the finished goal on its card and closes the flow. The goal and
 * its plan were stored by the earlier steps, so the button writes nothing: it dismisses the modal
 * and announces the new goal by an event.
 */
import { InfoCard } from '@/components/kit/layout/InfoCard';
import { Confetti } from '@/components/kit/motion/Confetti';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { SAVINGS_GOAL_ADDED } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { useNavigation } from '@/navigation/useNavigation';
import { SavingsGoalCard } from '../components/SavingsGoalCard';
import { AddGoalStep } from './AddGoalStep';

/** The last step of adding a goal. */
export function AddSavingsGoalSuccessScreen({ goalId }: { goalId: string }) {
  const { dismissModal } = useNavigation();

  // The modal is dismissed before the event goes out, so listeners are called after the flow has
  // been told to close. They get the id and not the goal itself.
  function finish() {
    dismissModal();
    events.emit(SAVINGS_GOAL_ADDED, { goalId });
  }

  return (
    <AddGoalStep goalId={goalId}>
      {(goal) => (
        <>
          <PageBody>
            <InfoCard
              title="Congrats! You're on your way."
              subtitle="Going forward, we'll help keep you on track to reach your goals."
            />
            <SavingsGoalCard goal={goal} />
          </PageBody>
          <PageFooter>
            <QelButton variant="primary" size="lg" onPress={finish}>
              Save and view goals
            </QelButton>
          </PageFooter>
          <Confetti />
        </>
      )}
    </AddGoalStep>
  );
}
