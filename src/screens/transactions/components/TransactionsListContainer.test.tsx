/*
 * Tests the list with answered queries: opening a row, reporting the filters with a typed search,
 * how little a cache edit redraws, and when deleted merchants cause a reload. Each test starts
 * from `renderList`, which resolves once the total is on screen, so the first load is already
 * among the counted requests.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { delay, range } from 'es-toolkit';
import type { ComponentProps } from 'react';
import { client } from '@/lib/graphQl/client';
import { emit } from '@/navigation/layer/events';
import { Common_DeleteMerchantDocument } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { TRANSACTIONS_LIST_QUERY, TRANSACTIONS_SUMMARY_QUERY } from '../list/documents';
import * as rowProps from './getTransactionRowProps';
import { TransactionsListContainer } from './TransactionsListContainer';

// Jest lays nothing out, and the list draws only what it finds room for.
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => ({
  ...jest.requireActual<object>('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
  measureParentSize: () => ({ width: 390, height: 800 }),
  measureFirstChildLayout: () => ({ x: 0, y: 0, width: 390, height: 800 }),
  // Three rows of 56 take 168 of the 800, so there is room for all of them.
  measureItemLayout: () => ({ x: 0, y: 0, width: 390, height: 56 }),
}));

const results = range(3).map((index) => ({
  id: `t${index}`,
  date: '2025-01-05',
  amount: -10,
  pending: false,
  hideFromReports: false,
  merchant: { id: `m${index}`, name: `Shop ${index}` },
}));

async function renderList(props?: Partial<ComponentProps<typeof TransactionsListContainer>>) {
  const app = await renderWithApp(<TransactionsListContainer filters={{}} {...props} />, {
    answers: [
      answer(TRANSACTIONS_LIST_QUERY, { allTransactions: { totalCount: 3, totalSelectableCount: 3, results } }),
      answer(TRANSACTIONS_SUMMARY_QUERY, { aggregates: [{ summary: { count: 3, sum: -45 } }] }),
    ],
  });
  // The rows add up to 30, so 45 can come only from the summary. The container shows its total
  // only beside rows, so by now both queries have been answered.
  await screen.findByText('$45.00');
  return app;
}

test('a row opens its transaction', async () => {
  const { opened } = await renderList();
  await fireEvent.press(screen.getByRole('button', { name: /^Shop 1, \$10.00/ }));
  expect(opened).toMatchObject([{ as: 'push', routeName: 'TransactionDetailScreen', props: { transactionId: 't1' } }]);
});

test('a download can have just what a search has left', async () => {
  const onChangeFilters = jest.fn();
  await renderList({ showSearchBar: true, filters: { tags: ['trip'] }, onChangeFilters });
  await fireEvent.changeText(screen.getByPlaceholderText('Search transactions'), 'Shop 1');
  // Typed text reaches the filters after a debounce of 80 ms, hence the wait. The tag must survive
  // beside the search.
  await waitFor(() => expect(onChangeFilters).toHaveBeenLastCalledWith({ tags: ['trip'], search: 'Shop 1' }));
});

test("an edit redraws its own row and its day's sum, and asks for nothing", async () => {
  const { requestsOf } = await renderList();
  // Spied on after the first drawing, so that only draws caused by the edit are recorded.
  const drawRow = jest.spyOn(rowProps, 'getTransactionRowProps');

  await act(() => client.cache.modify({ id: 'Transaction:t1', fields: { amount: () => -12 } }));

  // The day's sum goes from 30 to 10 + 12 + 10 = 32.
  await waitFor(() => expect(screen.getAllByText('$32.00')).not.toHaveLength(0));
  expect(drawRow.mock.results.map(({ value }) => (value as { name: string }).name)).toEqual(['Shop 1']);
  expect(requestsOf(TRANSACTIONS_LIST_QUERY)).toHaveLength(1);
});

test("merchants' deletions reload a list in view once, a covered one on its return, and refusals none", async () => {
  const { requestsOf, setAnswer } = await renderList();
  const screenEvent = { componentId: 'screen', componentName: 'Screen', passProps: {} };

  /** Gives the number of loads so far. */
  async function deleteTwo(success: boolean) {
    setAnswer(answer(Common_DeleteMerchantDocument, { deleteMerchant: { success } }));
    await act(async () => {
      for (const merchantId of ['m1', 'm2']) {
        await client.mutate({ mutation: Common_DeleteMerchantDocument, variables: { merchantId } });
      }
      // Leaves time for a reload to be asked for, so that an unchanged count means there was none.
      await delay(200);
    });
    return requestsOf(TRANSACTIONS_LIST_QUERY).length;
  }

  // The first load makes 1, and refusals leave it there. Two deletions that succeed add one load,
  // not two.
  expect(await deleteTwo(false)).toBe(1);
  expect(await deleteTwo(true)).toBe(2);

  // While covered, the list holds its reload back; its return brings the count to 3.
  await act(() => emit('didDisappear', screenEvent));
  expect(await deleteTwo(true)).toBe(2);
  await act(() => emit('didAppear', screenEvent));
  await waitFor(() => expect(requestsOf(TRANSACTIONS_LIST_QUERY)).toHaveLength(3));
});
