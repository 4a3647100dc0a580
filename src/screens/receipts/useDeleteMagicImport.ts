import { alertFailedWrite } from '@/lib/errors/alerts';
import { captureException } from '@/lib/errors/errorService';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { DELETE_RETAIL_SYNC_MUTATION } from './documents';
import { MagicImportCameraScreenRoute } from './routes';

/** "retake" takes a new picture first, and deletes the old receipt only when the new one has arrived. */
export type DeletionMode = 'delete' | 'retake';

/** Gives a function that deletes a receipt without asking, and tells of a failure by itself. */
export function useDeleteMagicImport(mode: DeletionMode, onDeleted?: () => void) {
  const { showModal } = useNavigation();
  const deleteRetailSync = useWrite(DELETE_RETAIL_SYNC_MUTATION, {
    update: (cache, _, { syncId }) =>
      void cache.evict({ id: cache.identify({ __typename: 'RetailSync', id: syncId }) }),
  });

  async function remove(syncId: string) {
    try {
      await deleteRetailSync({ syncId });
      onDeleted?.();
    } catch (cause) {
      alertFailedWrite(cause, { title: 'Error', text: 'Failed to delete magic import. Please try again.' });
      captureException(new Error('Failed to delete retail sync', { cause }));
    }
  }

  return useStableCallback(async (syncId: string) => {
    if (mode === 'delete') await remove(syncId);
    else showModal(MagicImportCameraScreenRoute, { source: 'retake', onSyncStarted: () => void remove(syncId) });
  });
}
