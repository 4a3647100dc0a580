/*
 * Runs the list with its real form hook, first for the placeholders and the amount offered to an
 * edited split, then for switching between money and percentages.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { Form } from '@/components/forms/hook/Form';
import { SplitAmountType } from '@common/generated/graphql';
import { answerDocument } from '@common/mocks/answerDocument';
import { renderWithApp } from '@test/renderWithApp';
import { SPLIT_FORM_FIELDS } from '../split/documents';
import { SplitTransactionFormList } from './SplitTransactionFormList';
import { useSplitTransactionForm } from './useSplitTransactionForm';

const originalTransaction = answerDocument(SPLIT_FORM_FIELDS, { amount: -100 });

/**
 * The hook works on the values of the form around it, so it has to be called in a component below
 * `Form`.
 */
function List({ amountType }: { amountType: SplitAmountType }) {
  const operations = useSplitTransactionForm({ originalTransaction, amountType });
  return <SplitTransactionFormList {...operations} amountType={amountType} isRuleSplit />;
}

/**
 * Of 100, 57 and 30.1 are taken, which leaves 12.9. The second split has no merchant, so its row
 * is the one called "Original merchant".
 */
const form = (amountType: SplitAmountType) => (
  <Form initialValues={{ splitData: [{ amount: 57, merchantName: 'Bakery' }, { amount: 30.1 }] }}>
    <List amountType={amountType} />
  </Form>
);

test("a rule's split names what it leaves as it is, and is edited with its own amount free again", async () => {
  const { opened } = await renderWithApp(form(SplitAmountType.ABSOLUTE), {
    flags: { 'feat-business-entities-web-mobile': 'on' },
    types: { HouseholdPreferences: { collaborationToolsEnabled: true } },
  });

  expect(await screen.findAllByText('Original owner')).toHaveLength(2);
  // Two splits, each with a category and a business placeholder, make four.
  expect(screen.getAllByText(/Original (category|business)/)).toHaveLength(4);
  await userEvent.press(screen.getByRole('button', { name: /Original merchant/ }));
  // The 12.9 left and the split's own 30.1 make 43.
  expect(opened[0]?.props).toMatchObject({ amountLeftToSplit: 43, editData: { amount: 30.1 } });
});

test('a change of type converts the amounts, there and back', async () => {
  const { rerender } = await renderWithApp(form(SplitAmountType.ABSOLUTE));
  await screen.findByText('$57.00');

  // 57 of 100 becomes the fraction 0.57. The row drops decimals, yet $30.10 must return intact, so
  // the conversion can't start from the rounded text.
  await rerender(form(SplitAmountType.PERCENTAGE));
  expect(await screen.findByText('57%')).toBeOnTheScreen();
  await rerender(form(SplitAmountType.ABSOLUTE));
  expect(await screen.findByText('$57.00')).toBeOnTheScreen();
  expect(screen.getByText('$30.10')).toBeOnTheScreen();
});
