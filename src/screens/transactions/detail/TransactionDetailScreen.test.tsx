/*
 * Checks that a transaction deleted by someone else is told of by the not-found message alone,
 * with no alert on top. In one case the screen learns of it from announced changes while the note
 * is still a draft, in the other from the refusal of the save that a blur sends.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { announceChanges } from '@/lib/graphQl/changes';
import { showAlert } from '@/platform/alert';
import { Mobile_UpdateTransactionDetailScreenDocument as UPDATE } from '@common/generated/graphql';
import { TRANSACTIONS } from '@common/copy/transactions';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GET_TRANSACTION_DETAIL } from './documents';
import { TransactionDetailScreen } from './TransactionDetailScreen';

jest.mock('@/platform/alert');

const GONE = answer(GET_TRANSACTION_DETAIL, { getTransaction: null });

test.each([
  ['while a note is written', () => act(() => announceChanges('transactions'))],
  ['right before a note is saved', () => fireEvent(screen.getByDisplayValue('For Sam'), 'blur')],
])('a transaction that another member deletes %s is told of once', async (_, go) => {
  const refused = {
    updateTransaction: { transaction: null, errors: { message: 'This transaction could not be found.' } },
  };
  const { requestsOf, setAnswer } = await renderWithApp(<TransactionDetailScreen transactionId="t" />, {
    answers: [
      answer(GET_TRANSACTION_DETAIL, {
        getTransaction: { id: 't', notes: 'Lunch', originalTransaction: null, splitTransactions: [], attachments: [] },
      }),
      answer(UPDATE, refused),
    ],
  });
  await fireEvent.changeText(await screen.findByDisplayValue('Lunch'), 'For Sam');
  // Set after the first load, so the page opens with its note and only a later fetch finds
  // nothing.
  setAnswer(GONE);
  await go();
  expect(await screen.findByText(TRANSACTIONS.NOT_FOUND.TITLE)).toBeOnTheScreen();
  // Without a blur, the note is still sent once as its row goes away with the page.
  await waitFor(() => expect(requestsOf(UPDATE)).toHaveLength(1));
  // An alert could only follow the refusal, so its absence is checked after a short wait.
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(showAlert).not.toHaveBeenCalled();
});
