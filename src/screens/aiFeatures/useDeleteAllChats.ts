/*
 * Asks for confirmation, runs the delete mutation, then closes the open thread and reports the
 * number of deleted chats in a toast. The cached thread list is emptied as part of the write, and
 * a failure ends in an alert helper instead.
 */
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { useDispatch } from '@/state/hooks';
import { closeThread } from '@/state/persistentUi/slice';
import { PREFERENCES } from '@common/copy/preferences';
import { Common_DeleteAllMessageThreadsDocument } from '@common/generated/graphql';

const COPY = PREFERENCES.AI_OPT_OUT_SETTINGS.DELETE_CHATS;

/** Deletes every chat of the member, once they have confirmed it. */
export function useDeleteAllChats() {
  const dispatch = useDispatch();
  const toast = useToast(QelToast);
  const [isDeleting, deleteChats] = useLoading(
    useWrite(Common_DeleteAllMessageThreadsDocument, {
      // Without an id, modify works on the root query, so a list that reads messageThreads from
      // the cache turns empty without another fetch.
      update: (cache) => void cache.modify({ fields: { messageThreads: () => [] } }),
    }),
  );

  async function run() {
    try {
      // A missing count is shown as 0.
      const { affectedCount } = await deleteChats({});
      dispatch(closeThread());
      toast.open({ variant: 'success', title: COPY.SUCCESS(affectedCount ?? 0) });
    } catch (error) {
      alertFailedWrite(error, { toast, text: COPY.ERROR });
    }
  }

  const confirm = () =>
    showAlert(COPY.TITLE, COPY.DESCRIPTION, [
      { text: 'Cancel', style: 'cancel' },
      { text: COPY.CONFIRM, style: 'destructive', onPress: () => void run() },
    ]);

  return { isDeleting, confirm };
}
