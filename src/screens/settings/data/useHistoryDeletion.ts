/*
 * Takes a permanent deletion of transactions or balance snapshots from the question to the
 * outcome. Two exported hooks build the mutation's input and the texts, and hand them to one
 * shared hook. There a press opens the question, its destructive button starts the write, and the
 * write ends in either `onDeleted` or `onFailed`.
 */
import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { captureGraphQlMutationError } from '@/lib/errors/reporting';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { SETTINGS_DATA } from '@common/copy/settingsData';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';
import { DELETE_SYNCED_SNAPSHOTS_MUTATION, DELETE_TRANSACTIONS } from './documents';

interface Words {
  title: string;
  message: string;
}

interface Callbacks {
  onDeleted: () => void;
  /** What the person was shown may have changed. */
  onFailed: () => void;
}

/** Asks before it deletes for good, and tells of the outcome. */
function useHistoryDeletion<Data, Variables extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Variables>,
  variables: Variables,
  texts: { question: Words; success: Words; failure: string },
  { onDeleted, onFailed }: Callbacks,
) {
  // The flag concerns the write alone; while the question is open, nothing has been sent yet.
  const [isDeleting, remove] = useLoading(useWrite(mutation));

  async function confirm() {
    try {
      await remove(variables);
    } catch (error) {
      captureGraphQlMutationError(error);
      alertFailedWrite(error, { title: texts.failure });
      // Returning here keeps the success steps below from following a failure.
      return onFailed();
    }
    // Stands outside the `try`, so that an error thrown by the callback is not reported as a
    // failed deletion.
    onDeleted();
    showAlert(texts.success.title, texts.success.message);
  }

  // `confirm` deals with a failed write itself, which is why its promise can be dropped with
  // `void`.
  const onClickDelete = () =>
    showAlert(texts.question.title, texts.question.message, [
      { text: SETTINGS_DATA.BUTTONS.CANCEL, style: 'cancel' },
      { text: SETTINGS_DATA.BUTTONS.DELETE, style: 'destructive', onPress: () => void confirm() },
    ]);

  return { onClickDelete, isDeleting };
}

export function useDeleteSyncedSnapshots({
  beforeDate,
  snapshotsCount,
  ...callbacks
}: Callbacks & { beforeDate: string; snapshotsCount: number }) {
  // An empty date is left as it is instead of being converted, so the hook can be called before a
  // date is known.
  const day = beforeDate && isoDateToMonthDayAndYear(beforeDate);
  const input = { beforeDate, expectedAffectedSnapshotsCount: snapshotsCount };
  const texts = {
    question: {
      title: `Are you sure you want to delete your account balance snapshots before ${day}?`,
      message: `All of your account balance snapshots before ${day} will be permanently removed, and this action cannot be undone. Your transactions will not be impacted by this change.`,
    },
    success: {
      title: 'Account balance snapshots successfully deleted',
      message: `We’ve removed your account balance snapshots that occurred before ${day}.`,
    },
    failure: 'Error trying to delete synced snapshots.',
  };
  return useHistoryDeletion(DELETE_SYNCED_SNAPSHOTS_MUTATION, { input }, texts, callbacks);
}

/**
 * The flags are spread into the mutation's input as they are, so their names have to be those of
 * the input's fields.
 */
export interface TransactionKinds {
  includeSynced: boolean;
  includeManual: boolean;
  includeUploaded: boolean;
}

export function useDeleteTransactions({
  beforeDate,
  kinds,
  transactionsCount = 0,
  ...callbacks
}: Callbacks & { beforeDate: string; kinds: TransactionKinds; transactionsCount?: number }) {
  const { CONFIRMATION_MESSAGE, SUCCESS_MESSAGE, ERRORS } = SETTINGS_DATA;
  // Fills both texts of a pair with the same count: for 12 transactions it calls `TITLE(12)` and
  // `MESSAGE(12)`. A count that was left out is 0, here and in the input.
  const toWords = ({ TITLE, MESSAGE }: Record<'TITLE' | 'MESSAGE', (count: number) => string>) => ({
    title: TITLE(transactionsCount),
    message: MESSAGE(transactionsCount),
  });
  return useHistoryDeletion(
    DELETE_TRANSACTIONS,
    { input: { ...kinds, beforeDate, expectedAffectedTransactionsCount: transactionsCount } },
    { question: toWords(CONFIRMATION_MESSAGE), success: toWords(SUCCESS_MESSAGE), failure: ERRORS.DEFAULT },
    callbacks,
  );
}
