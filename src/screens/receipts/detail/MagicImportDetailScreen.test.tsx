/*
 * Runs the detail screen against mocked GraphQL answers and checks both what it shows and what it
 * sends. Most cases start from renderDetail and then change a value or press a button. Where the
 * server should answer differently, the test swaps the answer with setAnswer before the press that
 * needs it.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { RECEIPTS } from '@common/copy/receipts';
import { UNKNOWN_CURRENCY } from '@common/rules/receipts';
import { answer, renderWithApp } from '@test/renderWithApp';
import { RETAIL_SYNC_QUERY, UPDATE_RETAIL_ORDER_MUTATION } from '../documents';
import { buildReceipt } from '../receipts.fixtures';
import { MagicImportDetailScreen } from './MagicImportDetailScreen';

async function renderDetail() {
  // Shared by both answers, so that a reload after a correction gets the corrected receipt and not
  // the first one.
  let receipt = buildReceipt();
  const app = await renderWithApp(<MagicImportDetailScreen retailSyncId="receipt-1" />, {
    answers: [
      answer(RETAIL_SYNC_QUERY, () => ({ retailSync: receipt })),
      answer(UPDATE_RETAIL_ORDER_MUTATION, ({ input }) => {
        // Only the total moves. The rest comes from the fixture again, so the parts still add up
        // to the old total.
        receipt = buildReceipt({ grandTotal: Number(input.grandTotal) });
        return { updateRetailOrder: { errors: null, retailSync: receipt } };
      }),
    ],
  });
  // Waits until the receipt is drawn, as there is nothing to press before that.
  await screen.findByText('Greenleaf Market');
  return app;
}

async function correct(label: string, amount: string) {
  // The button's name begins with the label and a colon, as in "Total: $12.50". After the press an
  // input carries the bare label.
  await fireEvent.press(screen.getByRole('button', { name: new RegExp(`^${label}: `) }));
  const input = screen.getByLabelText(label);
  await fireEvent.changeText(input, amount);
  // Leaving the field is what submits the amount.
  await fireEvent(input, 'blur');
}

test('a corrected total is saved with the charge that transactions are compared with', async () => {
  const { requestsOf } = await renderDetail();
  // This is the total that the receipt already has, so it must send nothing: the one request
  // expected below belongs to $13.50.
  await correct('Total', '$12.50');
  await correct('Total', '$13.50');
  expect(await screen.findByText('$13.50')).toBeOnTheScreen();
  expect(screen.getByText('These amounts add up to $12.50, not to the total of $13.50.')).toBeOnTheScreen();
  // The order and its charge get the same total in one request, as plain strings: $13.50 is sent
  // as 13.5.
  expect(requestsOf(UPDATE_RETAIL_ORDER_MUTATION)).toEqual([
    {
      input: {
        retailOrderId: 'order-1',
        grandTotal: '13.5',
        transactionUpdates: [{ retailTransactionId: 'charge-1', total: '13.5' }],
      },
    },
  ]);
});

test('an impossible value is refused before it is sent, and a refused one goes back', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const { requestsOf, setAnswer } = await renderDetail();
  // Zero is caught on the device, so the list of requests must still be empty afterwards.
  await correct('Total', '$0.00');
  expect(alert).toHaveBeenLastCalledWith('Validation Error', 'Must be greater than zero');
  expect(requestsOf(UPDATE_RETAIL_ORDER_MUTATION)).toEqual([]);

  // The server refuses within a normal answer, through errors, and not with a failed request.
  const errors = { message: 'This receipt was changed meanwhile.' };
  setAnswer(answer(UPDATE_RETAIL_ORDER_MUTATION, { updateRetailOrder: { retailSync: null, errors } }));
  await correct('Tax', '$9.00');
  await waitFor(() => expect(alert).toHaveBeenLastCalledWith('Save Failed', errors.message));
  // The tax from before the attempt is shown again in place of $9.00.
  expect(screen.getByText('$1.50')).toBeOnTheScreen();
});

test('amounts in euros are shown as such until somebody says that they are dollars', async () => {
  const { requestsOf, setAnswer } = await renderWithApp(<MagicImportDetailScreen retailSyncId="receipt-1" />, {
    answers: [
      answer(RETAIL_SYNC_QUERY, { retailSync: buildReceipt({ currency: 'EUR' }) }),
      answer(UPDATE_RETAIL_ORDER_MUTATION, { updateRetailOrder: { errors: null, retailSync: buildReceipt() } }),
    ],
  });
  expect(await screen.findByRole('button', { name: /^Total: €12.50/ })).toBeOnTheScreen();
  expect(screen.queryByText(/\$/)).toBeNull();
  // The query changes along with the mutation, so that a reload after saving gets dollars as well.
  setAnswer(answer(RETAIL_SYNC_QUERY, { retailSync: buildReceipt() }));
  await fireEvent.press(screen.getByRole('button', { name: 'They are in dollars' }));
  expect(await screen.findByRole('button', { name: /^Total: \$12.50/ })).toBeOnTheScreen();
  // Only the flag is sent. No amount is converted or sent along.
  expect(requestsOf(UPDATE_RETAIL_ORDER_MUTATION)).toEqual([
    { input: { retailOrderId: 'order-1', isInDollars: true } },
  ]);
});

test('dollars are those of another country once somebody says so', async () => {
  const { requestsOf, setAnswer } = await renderDetail();
  // The person says only what the currency is not, so the receipt comes back with an unknown one.
  const foreign = buildReceipt({ currency: UNKNOWN_CURRENCY });
  setAnswer(answer(UPDATE_RETAIL_ORDER_MUTATION, { updateRetailOrder: { errors: null, retailSync: foreign } }));
  setAnswer(answer(RETAIL_SYNC_QUERY, { retailSync: foreign }));
  // The name has a typographic apostrophe, and a straight one would not find the button.
  await fireEvent.press(screen.getByRole('button', { name: 'These aren’t US dollars' }));
  // An unknown currency has no sign to show, so the name goes straight from the colon to the
  // number.
  expect(await screen.findByRole('button', { name: /^Total: 12.50/ })).toBeOnTheScreen();
  expect(screen.getByText(/^These amounts are in another currency/)).toBeOnTheScreen();
  expect(requestsOf(UPDATE_RETAIL_ORDER_MUTATION)).toEqual([
    { input: { retailOrderId: 'order-1', isInDollars: false } },
  ]);
});

test.each([true, false])('says whether the picture may show a second receipt: %s', async (mayHideAnother) => {
  await renderWithApp(<MagicImportDetailScreen retailSyncId="receipt-1" />, {
    answers: [answer(RETAIL_SYNC_QUERY, { retailSync: buildReceipt({ mayHideAnother }) })],
  });
  // The hint's absence proves nothing until the receipt is on the screen.
  await screen.findByText('Greenleaf Market');
  expect(screen.queryByText(RECEIPTS.SECOND_HINT) !== null).toBe(mayHideAnother);
});
