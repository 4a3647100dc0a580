/*
 * Runs the whole receipts screen against canned GraphQL answers and checks what the person sees,
 * which screens open and which requests are sent. Most tests build receipts with `buildReceipt`,
 * render them through `renderList`, act on a row, and then read `opened` or `requestsOf`. Where
 * the server's state should change midway, `setAnswer` swaps the answer before the step that asks
 * for it.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { RECEIPTS } from '@common/copy/receipts';
import { RetailSyncStatus } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import {
  DELETE_RETAIL_SYNC_MUTATION,
  RECEIPT_SCANNING_LAUNCH_QUERY,
  RETAIL_SYNC_QUERY,
  RETAIL_SYNCS_WITH_TOTAL_QUERY,
  UNMATCH_RETAIL_TRANSACTION_MUTATION,
  UPDATE_RECEIPT_SCANNING_LAUNCH_DISMISSAL,
} from '../documents';
import { buildReceipt } from '../receipts.fixtures';
import type { Receipt } from '../receiptStatus';
import { MagicImportsScreen } from './MagicImportsScreen';

/**
 * `totalCount` equals the number of rows given, so the answer describes a complete list with no
 * further page to load.
 */
const listOf = (...receipts: Receipt[]) =>
  answer(RETAIL_SYNCS_WITH_TOTAL_QUERY, {
    retailSyncsWithTotal: { totalCount: receipts.length, results: receipts },
  });

/**
 * Resolves once the loaded list is on screen, so a test can press rows straight away. The text
 * waited for differs: the hint above the rows when there are receipts, the title of the empty
 * state when there are none.
 */
async function renderList(...receipts: Receipt[]) {
  // The query for a single receipt is answered with the first one, which keeps a receipt that is
  // being read in that state until a test sets another answer.
  const answers = [listOf(...receipts), answer(RETAIL_SYNC_QUERY, { retailSync: receipts[0] })];
  const app = await renderWithApp(<MagicImportsScreen />, { answers });
  await screen.findByText(receipts.length > 0 ? /^Scan a receipt and/ : 'Turn receipts into insights');
  return app;
}

/**
 * Returns what `fireEvent.press` returns, so callers await it before looking at the result.
 * `getByRole` throws when the name fits no button or several, which makes a loose pattern fail
 * loudly.
 */
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

test('a receipt that is being read turns into its result by itself', async () => {
  const reading = buildReceipt({}, { status: RetailSyncStatus.IN_PROGRESS });
  const { requestsOf, setAnswer } = await renderList(reading);
  expect(screen.getByText('Scanning in background...')).toBeOnTheScreen();
  // The fixture does have a total of 12.50, so its absence shows that the row holds it back while
  // reading.
  expect(screen.queryByText('$12.50')).toBeNull();

  // Both answers change: the first lets the poll see that reading is over, the second lets the
  // reloaded list show the finished receipt.
  setAnswer(answer(RETAIL_SYNC_QUERY, { retailSync: buildReceipt() }));
  setAnswer(listOf(buildReceipt()));
  expect(await screen.findByText('$12.50')).toBeOnTheScreen();
  // One request for opening the list and one for the reload after the poll, and nothing in the
  // test asks for the second.
  await waitFor(() => expect(requestsOf(RETAIL_SYNCS_WITH_TOTAL_QUERY)).toHaveLength(2));
});

// The last column is the number of dismissals expected: 1 for an ordinary household, 0 for a demo
// one.
test.each([
  ['a household', false, 1],
  ['a demo household, which refuses every write', true, 0],
])('opening the list in %s says so often that its news has been seen', async (_, isDemo, count) => {
  // Rendered without `renderList`, because this case needs the flag, the user's state and the
  // launch answer, whose null date means the news has not been dismissed.
  const { requestsOf } = await renderWithApp(<MagicImportsScreen />, {
    answers: [
      listOf(buildReceipt()),
      answer(RECEIPT_SCANNING_LAUNCH_QUERY, {
        receivesForwardedReceipts: true,
        userProfile: { id: 'ada', dismissedReceiptScanningLaunchBannerAt: null },
      }),
    ],
    flags: { 'feat-email-forwarding': 'on' },
    state: { user: { is_demo: isDemo } },
  });
  // Waiting for the launch query and then for a row gives a dismissal time to be sent; otherwise
  // the expected count of 0 could pass merely by being checked too early.
  await waitFor(() => expect(requestsOf(RECEIPT_SCANNING_LAUNCH_QUERY)).toHaveLength(1));
  await screen.findByText('Greenleaf Market');
  expect(requestsOf(UPDATE_RECEIPT_SCANNING_LAUNCH_DISMISSAL)).toHaveLength(count);
});

// The fixture's goods of 7 + 4 and tax of 1.5 make 12.5. "Right" keeps that total, "Misread"
// claims 72.5, and "Unread" has the fitting 12.5 but is marked as guessed, so each of the two
// reasons for doubt is tried alone.
test('a total is doubted that was not read, or that the other amounts do not make', async () => {
  await renderList(
    buildReceipt({ merchantName: 'Right' }, { id: 'a' }),
    buildReceipt({ id: 'order-2', merchantName: 'Misread', grandTotal: 72.5 }, { id: 'b' }),
    buildReceipt({ id: 'order-3', merchantName: 'Unread', isTotalGuessed: true }, { id: 'c' }),
  );
  expect(screen.getByRole('button', { name: /^Misread/ })).toHaveTextContent(/Check the total/);
  expect(screen.getByRole('button', { name: /^Unread/ })).toHaveTextContent(/Check the total/);
  // Exactly two warnings for three rows, which proves that "Right" has none.
  expect(screen.getAllByText('Check the total')).toHaveLength(2);
});

test('a receipt says that it is in euros, looks like another one, and has a second one in its picture', async () => {
  // All three oddities sit on one order, so this also shows that the notes appear together rather
  // than replacing one another.
  await renderList(buildReceipt({ currency: 'EUR', isCopy: true, mayHideAnother: true }));
  expect(screen.getByText('€12.50')).toBeOnTheScreen();
  expect(screen.getByText(RECEIPTS.COPY)).toBeOnTheScreen();
  expect(screen.getByText(RECEIPTS.SECOND)).toBeOnTheScreen();
});

test('of several, the one that is read first is followed first', async () => {
  // The older one is put second in the list and starts one second earlier, so taking the first row
  // instead of sorting by `startedAt` would fail the test.
  const reading = (id: string, startedAt: string) =>
    buildReceipt({ id: `order-${id}` }, { id, startedAt, status: RetailSyncStatus.IN_PROGRESS });
  const { requestsOf } = await renderList(
    reading('newer', '2025-12-31T10:00:01.000Z'),
    reading('older', '2025-12-31T10:00:00.000Z'),
  );
  await waitFor(() => expect(requestsOf(RETAIL_SYNC_QUERY)[0]).toEqual({ syncId: 'older' }));
});

test('a row opens its transaction once it has one, and until then its own details', async () => {
  // A transaction alone isn't enough for the row to open it, so the first receipt below is also
  // given the status COMPLETED.
  const matched = { retailTransactions: [{ id: 'charge-2', transaction: { id: 'transaction-1' } }] };
  const { opened } = await renderList(
    buildReceipt(
      { id: 'order-2', merchantName: 'Matched', ...matched },
      { id: 'a', status: RetailSyncStatus.COMPLETED },
    ),
    buildReceipt({ merchantName: 'Unmatched shop' }, { id: 'b' }),
  );
  await fireEvent.press(screen.getByText('Matched'));
  await fireEvent.press(screen.getByText('Unmatched shop'));
  // `opened` keeps the order of the presses: the matched row leads to its transaction, the other
  // to its details under the receipt's id "b".
  expect(opened).toMatchObject([
    { routeName: 'TransactionDetailScreen', props: { transactionId: 'transaction-1' } },
    { routeName: 'MagicImportDetail', props: { retailSyncId: 'b' } },
  ]);
});

test('a receipt that met the wrong transaction is taken from it', async () => {
  // Two ids that differ, so the expectation at the end can tell that the charge's id is sent and
  // not the transaction's.
  const charge = { id: 'charge-2', transaction: { id: 'transaction-1' } };
  const { requestsOf, setAnswer } = await renderList(
    buildReceipt({ retailTransactions: [charge] }, { status: RetailSyncStatus.COMPLETED }),
  );
  // Set before the press, since the mutation is sent as soon as the menu entry is chosen.
  setAnswer(
    answer(UNMATCH_RETAIL_TRANSACTION_MUTATION, { unmatchRetailTransaction: { errors: null, retailSync: null } }),
  );
  await press(/^More actions/);
  await fireEvent.press(screen.getByRole('menuitem', { name: 'Unlink from transaction' }));
  await waitFor(() =>
    expect(requestsOf(UNMATCH_RETAIL_TRANSACTION_MUTATION)).toEqual([{ retailTransactionId: 'charge-2' }]),
  );
});

test('a picture that is taken again replaces the old receipt only once it has arrived', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const { opened, requestsOf, setAnswer } = await renderList(
    buildReceipt({}, { status: RetailSyncStatus.FAILED, orders: [] }),
  );
  await press(/^Retake/);
  expect(opened).toMatchObject([{ routeName: 'MagicImportCamera', props: { source: 'retake' } }]);
  // Opening the camera must not delete anything yet: the person may still close it, and would then
  // have lost the old receipt for nothing.
  expect(requestsOf(DELETE_RETAIL_SYNC_MUTATION)).toEqual([]);

  // The deletion is made to fail, which shows in one go that it is tried after the upload starts
  // and that a refusal leaves the row in place.
  setAnswer(answer(DELETE_RETAIL_SYNC_MUTATION, { deleteUnmatchedRetailSync: { success: false, errors: null } }));
  // The test plays the camera's part by calling the callback that the screen was opened with. It
  // runs inside `act`, so that the updates it causes are applied before the checks.
  const { onSyncStarted } = opened[0]!.props as { onSyncStarted: () => void };
  await act(onSyncStarted);
  await waitFor(() => expect(alert).toHaveBeenCalledWith('Error', expect.stringContaining('Failed to delete')));
  expect(screen.getByText('Unable to scan')).toBeOnTheScreen();
  expect(requestsOf(DELETE_RETAIL_SYNC_MUTATION)).toEqual([{ syncId: 'receipt-1' }]);
});
