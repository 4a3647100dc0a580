import { useState } from 'react';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { useDeleteMagicImport, type DeletionMode } from '../useDeleteMagicImport';

/** Deletes a receipt, or takes its picture again. */
export function MagicImportDestructiveButton({ id, name, type }: { id: string; name: string; type: DeletionMode }) {
  const remove = useDeleteMagicImport(type);
  // The id, because a list may hand the button on to another receipt.
  const [pendingId, setPendingId] = useState<string>();
  const isPending = pendingId === id;

  async function handlePress() {
    setPendingId(id);
    await remove(id);
    setPendingId(undefined);
  }

  const state = { isLoading: isPending, disabled: isPending, onPress: handlePress };
  if (type === 'retake') {
    return (
      <QelButton aria-label={`Retake ${name}`} className="min-w-22 flex-1" {...state}>
        Retake
      </QelButton>
    );
  }
  return <QelButton aria-label={`Delete ${name}`} icon={<Icon name="trash" color="content.danger" />} {...state} />;
}
