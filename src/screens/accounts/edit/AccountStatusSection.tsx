/*
 * Offers to close an open account or to reopen a closed one, and to delete either. Closing and
 * reopening turn the form's values into an update input, which reopening sends at once, while
 * closing hands it to a modal that adds the date. Deleting leaves the form's values aside and asks
 * for confirmation first. The three go back once they succeed.
 */
import { getTodayISODate } from '@common/lib/dates';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { describeGoalLosses } from '@/screens/savingsGoals/shared/describeGoalLosses';
import { CloseAccountModalRoute } from '../routes';
import { AccountSettingsAction } from './AccountSettingsAction';
import { getUpdateAccountInput, type EditableAccount, type EditAccountValues } from './editAccountForm';
import { useDeleteAccount } from './useDeleteAccount';
import { useUpdateAccount } from './useUpdateAccount';

/** Closing, reopening and deleting. Each ends the edit, and the first two save the form's other changes as well. */
export function AccountStatusSection({ account }: { account: EditableAccount }) {
  const { showModal, goBack } = useNavigation();
  const { values, initialValues, isValid, handleSubmit } = useFormContext<EditAccountValues>();
  const [isReopening, updateAccount] = useLoading(useUpdateAccount());
  const [deleteAccount, { loading: isDeleting }] = useDeleteAccount({ onCompleted: goBack });

  // With accountStatus false, the input's deactivatedAt is compared as null. An account closed on
  // 2024-03-03 therefore gets deactivatedAt: null, which reopens it, while an open one was null
  // before as well, so the field is left out and the modal sets it. Unsaved edits, such as a new
  // name, travel in the same input.
  const getOpenInput = () => getUpdateAccountInput(account.id, { ...values, accountStatus: false }, initialValues);
  const close = () => showModal(CloseAccountModalRoute, { account: getOpenInput(), onClosed: goBack });
  // The failure handler is the second argument of then, not a later catch, so it answers for the
  // update alone, and a failed update stays on the screen with the edits intact.
  const reopen = () => void updateAccount(getOpenInput()).then(() => goBack(), alertFailedWrite);
  // Submitting an invalid form sends nothing, and shows what is missing.
  const whenValid = (action: () => void) => (isValid ? action : handleSubmit);

  // The losses come without a full stop, so each gets one here before they are joined into one
  // text. An account without goal shares leaves just the first sentence.
  const losses = describeGoalLosses(account.goalShares).map((loss) => `${loss}.`);
  const consequences = ['Its balance history and its transactions will be removed too.', ...losses].join(' ');
  const confirmDeletion = () =>
    showAlert(`Delete ${account.displayName}?`, consequences, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => void deleteAccount(account.id).catch(alertFailedWrite) },
    ]);

  return (
    <>
      <RowGroup title="Status">
        {values.accountStatus ? (
          <>
            <Field.Date name="deactivatedAt" label="Date closed" maxDate={getTodayISODate()} />
            <AccountSettingsAction
              title="This account is closed"
              subtitle="Reopening it brings its balance back."
              buttonLabel="Reopen account"
              pending={isReopening}
              onPress={whenValid(reopen)}
            />
          </>
        ) : (
          <AccountSettingsAction
            title="No longer using this account?"
            subtitle="Closing it sets its balance to zero and keeps its history."
            buttonLabel="Close account"
            onPress={whenValid(close)}
          />
        )}
      </RowGroup>
      <DeleteRow title="Delete account" isPending={isDeleting} onPress={confirmDeletion} />
    </>
  );
}
