/*
 * Checks when an empty list says that the bank is still sending transactions, and when it falls
 * back to the caller's message. Each case renders the component against one mocked bank connection
 * and an optional set of accounts.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GET_UNFINISHED_HISTORIES } from '@/screens/accounts/shared/useIsBankSending';
import { TransactionsListEmpty } from './TransactionsListEmpty';

/**
 * The base case, in which more is on its way. The cases below change one thing each: the accounts
 * asked about, the finished history or the need for an update.
 */
const NEW = { isHistoricalUpdateCompleted: false, updateRequired: false, accounts: [{ id: 'checking' }] };

test.each([
  // the bank's connection, the accounts of the list, whether more is on its way
  [NEW, undefined, true],
  [NEW, ['checking'], true],
  [NEW, ['cash'], false],
  [{ ...NEW, isHistoricalUpdateCompleted: true }, undefined, false],
  [{ ...NEW, updateRequired: true }, undefined, false],
])('with a connection %j, the empty list of %j waits for its bank: %s', async (credential, accountIds, isWaiting) => {
  const ended = { syncDisabledAt: null, disconnectedFromDataProviderAt: null };
  const { requestsOf } = await renderWithApp(
    <TransactionsListEmpty accountIds={accountIds} emptyMessage="Nothing yet" />,
    {
      answers: [answer(GET_UNFINISHED_HISTORIES, { credentials: [{ id: '1', ...ended, ...credential }] })],
    },
  );
  await waitFor(() => expect(requestsOf(GET_UNFINISHED_HISTORIES)).toHaveLength(1));
  // Gives the answer time to be rendered after the request was seen. Without this wait, the cases
  // that expect the plain message could pass before the answer had any effect.
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  screen.getByText(isWaiting ? 'Your bank is still sending your transactions' : 'Nothing yet');
});
