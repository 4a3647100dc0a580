/*
 * Deletes the household in steps that can each stop it: the alert, the device's own check, then
 * the request. Only when the request succeeds does the user get signed out.
 */
import { biometrics } from '@/lib/auth/biometrics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { showAlert } from '@/platform/alert';
import { useDispatch, useStore } from '@/state/hooks';
import { getUser } from '@/state/user/selectors';
import { logout } from '@/state/user/slice';
import {
  DELETE_HOUSEHOLD_BUTTON_TITLE,
  DELETE_HOUSEHOLD_CONFIRMATION_TITLE,
  DELETE_HOUSEHOLD_WARNING_TEXT,
} from '@common/copy/deleteHousehold';
import { Common_DeleteHouseholdDocument } from '@common/generated/graphql';

const DELETE_HOUSEHOLD_MUTATION = Common_DeleteHouseholdDocument;

/** Whoever holds an unlocked phone isn't yet its owner. A device without a lock vouches for everybody. */
const askDevice = async () =>
  !(await biometrics.canAuthenticate()) || (await biometrics.authenticate(DELETE_HOUSEHOLD_CONFIRMATION_TITLE));

/** Asks before it deletes all that the household has, and then signs out. */
export function useDeleteHouseholdWithConfirmation() {
  const dispatch = useDispatch();
  const store = useStore();
  const [isDeleting, deleteHousehold] = useLoading(useWrite(DELETE_HOUSEHOLD_MUTATION));

  async function confirm() {
    // Read from the store at the moment of the press, so it is the current household and not one
    // from an earlier render. Without an id nothing is sent.
    const householdId = getUser(store.getState()).household?.id;
    if (!householdId) return;
    try {
      // Inside the try, so a failure of the prompt is alerted like a failed request. Declining it
      // ends quietly.
      if (!(await askDevice())) return;
      await deleteHousehold({ input: { householdId } });
    } catch (error) {
      // Returning here skips the success alert and the sign-out.
      return alertFailedWrite(error, { title: 'Error deleting household' });
    }
    showAlert('Your household has been deleted.');
    dispatch(logout());
  }

  const onClickDelete = () =>
    showAlert(DELETE_HOUSEHOLD_CONFIRMATION_TITLE, DELETE_HOUSEHOLD_WARNING_TEXT, [
      { text: 'Cancel', style: 'cancel' },
      { text: DELETE_HOUSEHOLD_BUTTON_TITLE, style: 'destructive', onPress: () => void confirm() },
    ]);

  return { onClickDelete, isDeleting };
}
