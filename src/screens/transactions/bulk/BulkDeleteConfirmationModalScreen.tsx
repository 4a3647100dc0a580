/*
 * Asks for confirmation before the selected transactions are deleted. Confirming calls
 * `onConfirm`, disables both buttons while it runs and closes the sheet once it has settled.
 * Cancelling closes the sheet without calling it.
 */
import { useState } from 'react';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { SETTINGS_DATA } from '@common/copy/settingsData';
import { countTransactions } from '@common/copy/transactions';

type BulkDeleteConfirmationModalScreenProps = {
  selectedCount: number;
  /** Reports its own outcome; the sheet closes either way. */
  onConfirm: () => Promise<unknown>;
};

export function BulkDeleteConfirmationModalScreen({
  selectedCount,
  onConfirm,
}: BulkDeleteConfirmationModalScreenProps) {
  const { dismissModal } = useNavigation();
  const [isDeleting, setIsDeleting] = useState(false);

  async function confirm() {
    // Never set back to false, because the sheet closes when the deletion is over. Until then it
    // keeps a second press from starting another deletion.
    setIsDeleting(true);
    // `allSettled` swallows a rejection, so the line below runs after a failure as well.
    await Promise.allSettled([onConfirm()]);
    dismissModal();
  }

  return (
    <SlideOverModal
      title={`Delete ${countTransactions(selectedCount)}?`}
      headerLeft={
        <QelButton variant="text" colorScheme="secondary" disabled={isDeleting} onPress={() => dismissModal()}>
          Cancel
        </QelButton>
      }
      headerRight={
        <QelButton variant="danger" isLoading={isDeleting} disabled={isDeleting} onPress={() => void confirm()}>
          {"Yes, I'm Sure"}
        </QelButton>
      }
    >
      <QelText className="p-xl">{SETTINGS_DATA.CONFIRMATION_MESSAGE.MESSAGE(selectedCount)}</QelText>
    </SlideOverModal>
  );
}
