/*
 * Asks for confirmation before a reconciliation is deleted, listing what the deletion brings
 * about. The deletion itself belongs to the caller: this screen awaits `onConfirmDelete`, closes
 * itself, and only then calls `onDelete`. A failure keeps it open, so that the user can try again
 * or cancel.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { InformationItem, InformationList } from '@/components/kit/lists/InformationList';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { logAPIError } from '@/lib/errors/reporting';
import { useLoading } from '@/lib/hooks/useLoading';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';

/**
 * Each text is also the React key of its row, so no two may be the same. `as const` keeps the icon
 * names as literals instead of plain strings.
 */
const CONSEQUENCES = [
  { icon: 'trash', text: 'This reconciliation record will be deleted' },
  {
    icon: 'credit-card',
    text: 'The external spending transactions associated with this record will no longer be reconciled',
  },
  { icon: 'credit-card', text: 'External spending will re-appear on the account in available for goals' },
  { icon: 'eye', text: 'The transaction used to cover will re-appear when trying to reconcile' },
] as const;

type Props = {
  /** The transfer that covered the spending. */
  transactionId: string;
  /** Rejects if it was not deleted. */
  onConfirmDelete: () => Promise<void>;
  /**
   * Runs after the modal has been dismissed, and not at all if the deletion failed.
   */
  onDelete: () => void;
};

export function DeleteReconciliationConfirmationScreen({ onConfirmDelete, onDelete }: Props) {
  const { dismissModal } = useNavigation();
  // `isDeleting` is true while this runs and disables both footer buttons, so a second press can't
  // start another deletion.
  const [isDeleting, confirm] = useLoading(async () => {
    try {
      // A rejection here skips the two calls below and goes to the alert.
      await onConfirmDelete();
      // The modal goes first because `onDelete` may navigate too: the detail screen passes
      // `goBack`, which is meant for the screen underneath.
      dismissModal();
      onDelete();
    } catch (failure) {
      logAPIError(failure);
      alertFailedWrite(failure, { title: 'Error', text: 'Failed to delete reconciliation. Please try again.' });
    }
  });

  return (
    <Screen backgroundColor="background.page">
      <NavBar left={{ icon: 'x', accessibilityLabel: 'Close', onPress: dismissModal }} right={[]} />
      <PageBody>
        <InformationList title="What will happen...">
          {CONSEQUENCES.map(({ icon, text }) => (
            <InformationItem key={text} iconName={icon}>
              {text}
            </InformationItem>
          ))}
        </InformationList>
      </PageBody>
      <PageFooter>
        <View className="flex-row gap-sm">
          <QelButton size="lg" className="flex-1" disabled={isDeleting} onPress={dismissModal}>
            Cancel
          </QelButton>
          <QelButton
            variant="primary"
            size="lg"
            className="flex-1"
            isLoading={isDeleting}
            disabled={isDeleting}
            onPress={confirm}
          >
            Delete
          </QelButton>
        </View>
      </PageFooter>
    </Screen>
  );
}
