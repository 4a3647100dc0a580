/*
 * Asks whether existing streams should be deleted too, sends the reset and offers the way to the
 * recurring screen. Both answers go through the same function and differ only in the flag they
 * send; Cancel sends nothing.
 */
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { RecurringScreenRoute } from '@/screens/recurring/routes';

const RESET_RECURRING_MERCHANT_SEARCH = gql(`
  mutation Mobile_ResetHouseholdRecurringMerchantSearch($deleteStreams: Boolean) {
    resetRecurringMerchantSearch(deleteStreams: $deleteStreams) {
      success
    }
  }
`);

/** Lets the server look for recurring merchants from the start, after a question. */
export function useResetRecurring() {
  const { push } = useNavigation();
  // With this option the code below checks the success field itself instead of relying on a
  // rejection.
  const reset = useWrite(RESET_RECURRING_MERCHANT_SEARCH, { resolvesRefusals: true });

  async function resetRecurring(deleteStreams: boolean) {
    try {
      const { success } = await reset({ deleteStreams });
      // Thrown inside the try so that a reset the server declined ends in the same failure alert
      // as a failed request.
      if (!success) throw new Error('Failed to reset recurring merchant search');
      showAlert('Success', 'Recurring merchant search has been reset', [
        { text: 'Go to Recurring', onPress: () => push(RecurringScreenRoute, { backButton: true }) },
        { text: 'Cancel', style: 'cancel' },
      ]);
    } catch (error) {
      alertFailedWrite(error, { title: 'Error', text: String(error) });
    }
  }

  // The hook gives this function and does nothing on render; the mutation waits for one of the two
  // answers.
  return () =>
    showAlert('Reset Recurring', 'Should we delete existing streams?', [
      { text: 'Delete streams', style: 'destructive', onPress: () => void resetRecurring(true) },
      { text: 'Do not delete streams', onPress: () => void resetRecurring(false) },
      { text: 'Cancel', style: 'cancel' },
    ]);
}
