/*
 * Tests the deletion of transactions through the whole screen, with prepared answers in place of
 * the server. One test follows a refused deletion from the switches to the new count, the other
 * recovers from failed loads.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { Common_PreviewDeleteTransactionsDocument } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { DeleteSyncedTransactionsScreen } from './DeleteSyncedTransactionsScreen';
import { DELETE_TRANSACTIONS, GET_OLDEST_DELETABLE_TRANSACTION_DATE } from './documents';

const OLDEST = answer(GET_OLDEST_DELETABLE_TRANSACTION_DATE, { oldestDeletableTransactionDate: '2021-01-01' });
/**
 * The 12 turns up in the button's title and in the expected count of the deletion request.
 */
const COUNT = answer(Common_PreviewDeleteTransactionsDocument, { previewDeleteTransactions: { totalCount: 12 } });

/**
 * Goes through the date row, the calendar and its confirmation, as the screen gets the date from
 * the picker.
 */
async function chooseDate(date: Date) {
  await userEvent.press(await screen.findByRole('button', { name: /^Date/ }));
  await fireEvent(await screen.findByTestId('date-calendar'), 'valueChange', {}, date);
  await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
}

test('a deletion sends what was counted; once refused, it is counted again for the same date', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const { requestsOf } = await renderWithApp(<DeleteSyncedTransactionsScreen />, {
    answers: [
      OLDEST,
      COUNT,
      answer(DELETE_TRANSACTIONS, { deleteTransactions: { success: false, errors: { message: 'It has changed.' } } }),
    ],
  });
  // Flipped before a date is chosen, so the preview is still skipped and sends no request for this
  // change.
  await userEvent.press(screen.getByRole('switch', { name: /manually/ }));
  expect(screen.getByRole('button', { name: 'Delete transactions' })).toBeDisabled();

  // Months count from 0 in Date, so this is 5 January 2024, sent as 2024-01-05.
  await chooseDate(new Date(2024, 0, 5));
  await userEvent.press(await screen.findByRole('button', { name: 'Delete 12 transactions' }));
  // The third argument of Alert.alert holds the buttons. Calling onPress stands in for a tap on
  // the native dialog, which isn't part of the rendered tree.
  const buttons = alert.mock.lastCall?.[2];
  await act(() => buttons?.find(({ text }) => text === 'Delete')?.onPress?.());

  // The refusal opens a second alert, with the server's message as its text.
  await waitFor(() => expect(alert.mock.lastCall?.[1]).toBe('It has changed.'));
  const selection = { beforeDate: '2024-01-05', includeSynced: true, includeManual: false, includeUploaded: true };
  expect(requestsOf(DELETE_TRANSACTIONS)).toEqual([{ input: { ...selection, expectedAffectedTransactionsCount: 12 } }]);
  // Two equal requests: one from choosing the date and one after the refusal. The second shows
  // that neither the date nor the switches were reset.
  await waitFor(() => expect(requestsOf(Common_PreviewDeleteTransactionsDocument)).toEqual([selection, selection]));
});

test('what fails to load can be tried again, and the chosen date is kept', async () => {
  const { setAnswer } = await renderWithApp(<DeleteSyncedTransactionsScreen />, {
    answers: [
      answer(GET_OLDEST_DELETABLE_TRANSACTION_DATE, new Error('No connection')),
      answer(Common_PreviewDeleteTransactionsDocument, new Error('No connection')),
    ],
  });
  await screen.findByRole('button', { name: 'Try again' });
  // Replaced before the press, so the retry gets the good answer. The count still fails and brings
  // the error back once a date is chosen.
  setAnswer(OLDEST);
  await userEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await chooseDate(new Date(2024, 0, 5));
  await screen.findByRole('button', { name: 'Try again' });
  setAnswer(COUNT);
  await userEvent.press(screen.getByRole('button', { name: 'Try again' }));
  // An enabled button with the number needs both the date and the count, so this also proves that
  // the date outlived the error.
  expect(await screen.findByRole('button', { name: 'Delete 12 transactions' })).toBeEnabled();
});
