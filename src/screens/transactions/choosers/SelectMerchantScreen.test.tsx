/*
 * Runs the merchant chooser against prepared answers and checks the names it offers, when it
 * offers to create a merchant, and when it closes. The prepared names overlap on purpose across
 * the statement, the recommendations and the household's merchants.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import {
  GET_HOUSEHOLD_MERCHANTS,
  GET_RECOMMENDED_MERCHANTS,
  GET_TRANSACTION_MERCHANT,
} from '@/screens/merchants/shared/documents';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { answer, renderWithApp } from '@test/renderWithApp';
import { SelectMerchantScreen } from './SelectMerchantScreen';
import { UPDATE_TRANSACTION } from './useSaveTransactionChoice';

async function renderScreen() {
  const app = await renderWithApp(<SelectMerchantScreen transactionId="t" />, {
    answers: [
      answer(GET_TRANSACTION_MERCHANT, {
        getTransaction: { id: 't', dataProviderDescription: 'WREN 042', merchant: { name: 'Wren' } },
      }),
      answer(GET_RECOMMENDED_MERCHANTS, {
        recommendedMerchants: ['Wren', 'WREN 042', 'Bulk Barrel', 'Little Wren'].map((name) => ({ name })),
      }),
      answer(GET_HOUSEHOLD_MERCHANTS, { merchants: [{ id: 'm', name: 'Bulk Barrel', transactionCount: 4 }] }),
    ],
  });
  // This name occurs only among the recommendations, so finding it shows that they have loaded.
  await screen.findByText('Little Wren');
  return app;
}

test('offers each name once, and not the present one', async () => {
  await renderScreen();
  // "WREN 042" is both the statement and a recommendation, and "Bulk Barrel" both a recommendation
  // and a household merchant. The patterns match the start of the label, whatever follows the
  // name.
  for (const name of [/^WREN 042/, /^Bulk Barrel/]) expect(screen.getAllByRole('button', { name })).toHaveLength(1);
  // A plain string must match the whole label, so "Little Wren" doesn't count here.
  expect(screen.queryByRole('button', { name: 'Wren' })).toBeNull();
});

test('offers to create what was typed, unless a merchant has exactly that name', async () => {
  await renderScreen();
  const search = screen.getByPlaceholderText('Search or create merchant...');

  // Differs from the household's merchant in case alone, which is enough for a new name.
  await fireEvent.changeText(search, 'bulk barrel');
  await screen.findByText('Create new merchant "bulk barrel"');
  expect(screen.queryByText('Recommended merchants')).toBeNull();

  await fireEvent.changeText(search, 'Bulk Barrel');
  await waitFor(() => expect(screen.queryByText(/Create new merchant/)).toBeNull());
});

test('stays open after a refusal, and closes once the name is saved', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const { setAnswer, requestsOf, close } = await renderScreen();

  setAnswer(answer(UPDATE_TRANSACTION, { updateTransaction: { transaction: null, errors: { message: 'No.' } } }));
  await fireEvent.press(screen.getByText('Bulk Barrel'));
  // Waits for the alert first; checked any sooner, `close` would be uncalled whatever the refusal
  // led to.
  await waitFor(() => expect(alert.mock.calls[0]?.[0]).toBe(GENERAL_ERROR_MESSAGE));
  expect(close).not.toHaveBeenCalled();

  setAnswer(answer(UPDATE_TRANSACTION, {}));
  await fireEvent.press(screen.getByText('Bulk Barrel'));
  await waitFor(() => expect(close).toHaveBeenCalledTimes(1));
  // The refused press sent a request too, so the last one is compared.
  expect(requestsOf(UPDATE_TRANSACTION).at(-1)).toEqual({ input: { id: 't', name: 'Bulk Barrel' } });
});
