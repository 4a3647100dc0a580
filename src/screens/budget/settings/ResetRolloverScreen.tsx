/*
 * Asks for confirmation and then resets the rollover balance of a category or a group from a given
 * month. Confirming runs the mutation through useLoading, whose flag disables the button and swaps
 * the text for a loading area. After success the caller's onCompleted runs and the modal closes;
 * after a failure an alert is raised and the modal stays open.
 */
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { isoDateToMonthAndYear } from '@common/lib/dates';
import { RESET_ROLLOVER_MUTATION } from './documents';

type Props = {
  /** The category, or else the group, whose balance it is. */
  categoryId?: string;
  /**
   * Used in the wording only when there is no categoryId, though both are sent as given.
   */
  categoryGroupId?: string;
  /** The first day of the month from which the balance starts afresh. */
  startMonth: string;
  /**
   * Called after a successful write, just before the modal is dismissed; not called on cancel or
   * failure.
   */
  onCompleted?: () => void;
};

export function ResetRolloverScreen({ categoryId, categoryGroupId, startMonth, onCompleted }: Props) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const resetRollover = useWrite(RESET_ROLLOVER_MUTATION);

  const [isResetting, reset] = useLoading(async () => {
    try {
      await resetRollover({ input: { categoryId, categoryGroupId, startMonth } });
    } catch (error) {
      // Returning here skips both the callback and the dismissal, so the user can try again from
      // the same modal.
      return alertFailedWrite(error);
    }
    onCompleted?.();
    dismissModal();
  });

  // The confirm button is disabled during the write to prevent a second reset, while Cancel stays
  // enabled.
  return (
    <SlideOverModal
      title="Are you sure?"
      headerLeft={
        <QelButton variant="text" colorScheme="secondary" onPress={() => dismissModal()}>
          Cancel
        </QelButton>
      }
      headerRight={
        <QelButton variant="primary" disabled={isResetting} onPress={() => void reset()}>
          {"Yes, I'm Sure"}
        </QelButton>
      }
    >
      <QelView className="min-h-24 justify-center p-xl" style={{ marginBottom: bottom }}>
        {isResetting ? (
          <LoadingArea className="p-0" />
        ) : (
          <QelText>
            {`Resetting the rollover for a ${categoryId ? 'category' : 'group'} will change the rollover balance to $0 for ${isoDateToMonthAndYear(startMonth)}.`}
          </QelText>
        )}
      </QelView>
    </SlideOverModal>
  );
}
