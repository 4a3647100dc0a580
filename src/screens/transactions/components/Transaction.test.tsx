/*
 * Checks that what the row shows and what a screen reader hears agree, and when the icon becomes a
 * button of its own.
 */
import { render, screen } from '@testing-library/react-native';
import { createTestApp } from '@test/renderWithApp';
import { Transaction, type TransactionProps } from './Transaction';

async function renderRow(props: Partial<TransactionProps>) {
  const { wrapper } = await createTestApp();
  await render(<Transaction name="Bakery" amount={-5} onPress={jest.fn()} {...props} />, { wrapper });
}

// Each case gives the props, the amount as shown and the whole spoken label. Only money coming in
// has a sign, and 0 has none.
test.each<[Partial<TransactionProps>, string, string]>([
  [{ name: '' }, '$5.00', 'Merchant name not provided, $5.00'],
  [{ amount: 5, isPending: true }, '+$5.00', 'Bakery, +$5.00, pending'],
  [{ amount: 5, enableCreditFormatting: false }, '$5.00', 'Bakery, $5.00'],
  [
    { amount: 0, hasNotes: true, tags: [{ name: 'Tax', color: 'red' }] },
    '$0.00',
    'Bakery, $0.00, has notes, tagged Tax',
  ],
  [{ amount: 0.43, isPercentage: true }, '43%', 'Bakery, 43%'],
])('%j shows %s and is read as "%s"', async (props, amount, name) => {
  await renderRow(props);
  // The label must match in full, while the amount is just a part of the row's text.
  expect(screen.getByRole('button', { name })).toHaveTextContent(amount, { exact: false });
});

// Both cases pass `onPressIcon`, so the permission alone makes the difference.
test.each([
  [false, 0],
  [true, 1],
])("a pending row's category can be changed only where that is allowed (%s)", async (isAllowed, buttons) => {
  await renderRow({ isPending: true, onPressIcon: jest.fn(), pendingTransactionsCanBeEdited: isAllowed });
  expect(screen.queryAllByRole('button', { name: 'Change category' })).toHaveLength(buttons);
});
