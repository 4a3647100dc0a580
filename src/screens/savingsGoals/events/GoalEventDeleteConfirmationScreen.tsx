/*
 * Asks before an event of a goal is deleted, and deletes it on confirmation. The deletion, the
 * closing of this modal and the caller's callback run strictly in that order, so a failure leaves
 * the modal open for another try.
 */
import { View } from 'react-native';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { DELETE_SAVINGS_GOAL_EVENT_MUTATION } from '../shared/documents';
import { TRY_LATER } from '@common/copy/general';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';

const { DESCRIPTION, CONFIRM } = SAVINGS_GOALS.GOAL_ALLOCATION.DELETE;

interface Props {
  eventId: string;
  /** Called once the event is gone. */
  onDelete?: () => void;
}

export function GoalEventDeleteConfirmationScreen({ eventId, onDelete }: Props) {
  const { dismissModal } = useNavigation();
  const deleteEvent = useWrite(DELETE_SAVINGS_GOAL_EVENT_MUTATION);

  // If the write rejects, the two steps after it are skipped and the error goes on to the button's
  // handler, which shows an alert.
  const [isDeleting, confirm] = useLoading(async () => {
    await deleteEvent({ input: { eventId } });
    // This modal goes first, because the callback from the event's details dismisses the screen
    // beneath it.
    dismissModal();
    onDelete?.();
  });

  // The button is disabled while the deletion runs, so a second press cannot send it twice.
  return (
    <SlideOverModal
      title={CONFIRM}
      headerLeft={
        <QelButton variant="text" colorScheme="secondary" onPress={dismissModal}>
          Cancel
        </QelButton>
      }
    >
      <View className="gap-xl p-xl">
        <QelText>{DESCRIPTION}</QelText>
        <QelButton
          variant="danger"
          size="lg"
          isLoading={isDeleting}
          disabled={isDeleting}
          onPress={() => void confirm().catch((error: unknown) => alertFailedWrite(error, TRY_LATER))}
        >
          {CONFIRM}
        </QelButton>
      </View>
    </SlideOverModal>
  );
}
