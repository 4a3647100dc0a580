/*
 * Holds the wording of the toasts for updating, deleting, hiding and unhiding transactions, and
 * opens them through the controls it is given. Successes and errors each go through one helper
 * that fixes the variant and the shape of the text. Counts default to 1, so a caller with a single
 * transaction can leave them out.
 */
import type { QelToastProps } from '@/components/qel/QelToast';
import { countTransactions } from '@common/copy/transactions';
import { pluralize } from '@common/lib/pluralize';

export type ToastControls = { open: (props: QelToastProps) => void; close: () => void };

/**
 * `count` matters only when nothing stayed hidden, and then just for the pronoun.
 */
function describeUnhide(count: number, hiddenByAccount: number) {
  if (hiddenByAccount === 0) {
    return `You've made ${count === 1 ? 'it' : 'them'} visible in all your transactions lists, reports, and budget.`;
  }
  // For 1 the text reads "1 transaction is hidden" and "it couldn't"; for 2 it has "are" and
  // "they".
  const [verb, pronoun] = hiddenByAccount === 1 ? ['is', 'it'] : ['are', 'they'];
  return `${countTransactions(hiddenByAccount)} ${verb} hidden at the account level, so ${pronoun} couldn't be unhidden here.`;
}

/** How writes to transactions are reported. Give it `useToast(QelToast)`. */
export function useTransactionToasts({ open, close }: ToastControls) {
  const showSuccess = (title: string, description?: string, onUndo?: () => void) =>
    open({
      variant: 'success',
      title,
      description,
      actions: onUndo && [
        {
          text: 'Undo',
          onPress() {
            // Closing comes first, so that a toast opened by `onUndo` isn't closed by this press.
            close();
            onUndo();
          },
        },
      ],
    });

  /** `reason` is the server's own account of a refusal, which trying again would not change. */
  const showError = (verb: string, count: number, reason?: string | null) =>
    open({
      variant: 'error',
      title: 'Something went wrong',
      description: `We couldn't ${verb} the ${pluralize('transaction', count)}. ${reason || 'Please try again or report this issue.'}`,
    });

  return {
    showToast: open,
    closeToast: close,
    showUpdateSuccess: (count = 1) => showSuccess(`Updated ${countTransactions(count)}`),
    // Without a reason, or with an empty one, the text asks the user to try again or report the
    // issue.
    showUpdateError: (count = 1, reason?: string | null) => showError('update', count, reason),
    showDeleteSuccess: (count = 1) =>
      showSuccess(
        `${pluralize('Transaction', count)} deleted successfully`,
        count === 1 ? 'Permanently removed from all transactions lists, reports, and budget.' : undefined,
      ),
    showDeleteError: (count = 1, reason?: string | null) => showError('delete', count, reason),
    showHideSuccess: (count = 1, onUndo?: () => void) =>
      showSuccess(
        `Moved ${countTransactions(count)} to Hidden`,
        'Removed from all transactions lists, reports, and budget.',
        onUndo,
      ),
    // `count` must already leave out those in `hiddenByAccount`: of 3 changed with 1 still hidden,
    // pass 2 and 1.
    showUnhideSuccess: (count = 1, hiddenByAccount = 0, onUndo?: () => void) =>
      showSuccess(`Unhid ${countTransactions(count)}`, describeUnhide(count, hiddenByAccount), onUndo),
  };
}
