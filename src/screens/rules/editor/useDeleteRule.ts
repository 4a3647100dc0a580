/*
 * Deletes a rule after a confirmation, calls onDeleted once the write has succeeded, and on
 * failure shows an alert instead.
 */
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { DELETE_RULE_MUTATION } from '../documents';

export function useDeleteRule(ruleId: string | undefined, onDeleted: () => void) {
  const deleteRule = useWrite(DELETE_RULE_MUTATION, { subject: 'Your rule' });

  const [isDeleting, remove] = useLoading(async (id: string) => {
    try {
      await deleteRule({ id });
      onDeleted();
    } catch (failure) {
      alertFailedWrite(failure);
    }
  });

  function confirmDeletion() {
    // A rule that hasn't been saved has no id, so there is nothing to ask or delete.
    if (!ruleId) return;
    showAlert('Delete this rule?', 'What it has changed so far stays as it is.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => void remove(ruleId) },
    ]);
  }

  return { isDeleting, confirmDeletion };
}
