/*
 * Checks that the transactions screen in a browser offers a download when a filter is on and not
 * otherwise, and that pressing it asks for the same filters.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Mobile_GetHasAccountsDocument } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { TRANSACTIONS_LIST_QUERY } from './list/documents';
import { TransactionsScreen } from './TransactionsScreen';
import { DOWNLOAD_TRANSACTIONS } from './useDownload';

// The button depends on `isWeb`; the rest of the module stays real.
jest.mock('@/platform/device', () => ({ ...jest.requireActual<object>('@/platform/device'), isWeb: true }));
// Jest lays nothing out, and the list draws only what it finds room for.
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => ({
  ...jest.requireActual<object>('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
  // A window 800 high has room for about 14 rows of 56, more than the single transaction answered
  // below.
  measureParentSize: () => ({ width: 390, height: 800 }),
  measureFirstChildLayout: () => ({ x: 0, y: 0, width: 390, height: 800 }),
  measureItemLayout: () => ({ x: 0, y: 0, width: 390, height: 56 }),
}));

test.each([
  ['what a filter shows', { creditsOnly: true }, true],
  ['nothing while there is no filter', {}, false],
])('a browser offers a download of %s', async (_what, initialFilters, isOffered) => {
  const { requestsOf } = await renderWithApp(<TransactionsScreen initialFilters={initialFilters} />, {
    answers: [
      answer(Mobile_GetHasAccountsDocument, { hasAccounts: true }),
      answer(DOWNLOAD_TRANSACTIONS, { downloadTransactions: { next: null, text: '' } }),
      answer(TRANSACTIONS_LIST_QUERY, { allTransactions: { totalCount: 1, results: [{ id: 't1' }] } }),
    ],
  });
  // `queryByRole` does not wait, so the summary is awaited first. Otherwise the case without a
  // button could pass just because nothing had been drawn yet.
  await screen.findByTestId('transactions-summary');
  const download = screen.queryByRole('button', { name: 'Download these transactions' });
  expect(Boolean(download)).toBe(isOffered);
  if (!download) return;
  await fireEvent.press(download);
  // Matching a list of one also proves that the press sent a single request.
  await waitFor(() => expect(requestsOf(DOWNLOAD_TRANSACTIONS)).toMatchObject([{ filters: initialFilters }]));
});
