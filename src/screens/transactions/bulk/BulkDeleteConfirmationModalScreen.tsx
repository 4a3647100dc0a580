import { useState } from 'react';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { NavButton } from '@/navigation/bars/NavButton';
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
    setIsDeleting(true);
    await Promise.allSettled([onConfirm()]);
    dismissModal();
  }

  return (
    <SlideOverModal
      title={`Delete ${countTransactions(selectedCount)}?`}
      headerLeft={
        <NavButton
          small
          title="Cancel"
          color="content.secondary"
          disabled={isDeleting}
          onPress={() => dismissModal()}
        />
      }
      headerRight={
        isDeleting ? (
          <QelSpinner size="sm" />
        ) : (
          <NavButton small title="Yes, I'm Sure" color="content.danger" onPress={() => void confirm()} />
        )
      }
    >
      <QelText className="p-xl">{SETTINGS_DATA.DISCLAIMER}</QelText>
    </SlideOverModal>
  );
}
