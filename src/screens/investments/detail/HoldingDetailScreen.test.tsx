/*
 * Tests the detail screen of a single holding: which fields it shows, what it calls a security and
 * what becomes of an edit. The helper builds a holding and renders the screen with prepared
 * answers. The tests then look at the displayed values, the alerts and the requests sent for the
 * update mutation.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import {
  HoldingFieldsFragmentDoc,
  HoldingSecurityFieldsFragmentDoc,
  type HoldingFieldsFragment,
  type HoldingSecurityFieldsFragment,
} from '@common/generated/graphql';
import { answerDocument } from '@common/mocks/answerDocument';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { UPDATE_HOLDING_MUTATION } from '../documents';
import { HoldingDetailScreen } from './HoldingDetailScreen';

function show(
  fields: Partial<HoldingFieldsFragment>,
  options?: AppOptions,
  security: HoldingSecurityFieldsFragment | null = null,
) {
  // The order matters: generated values fill the whole fragment, fixed ones give the tests a known
  // start, and the fields of a test come last so that they can override both.
  const holding = {
    ...answerDocument(HoldingFieldsFragmentDoc),
    id: 'h',
    type: 'equity',
    quantity: 3,
    costBasis: 90,
    ...fields,
  };
  return renderWithApp(<HoldingDetailScreen holding={holding} security={security} />, options);
}

test.each([
  [true, ['Type', 'Quantity', 'Cost']],
  [false, ['Type', 'Quantity', 'Value']],
])('a holding with isManual %p shows %j', async (isManual, labels) => {
  await show({ isManual });
  // Filtering the full list of labels also catches one that shouldn't be there, as it would make
  // the result longer than expected.
  expect(['Type', 'Quantity', 'Cost', 'Value'].filter((label) => screen.queryByText(label))).toEqual(labels);
  expect(screen.getByText('Historical data not available for this holding')).toBeOnTheScreen();
});

test('a fund without a ticker is called by its name and type', async () => {
  const fund = { name: 'Village Fund', ticker: '', typeDisplay: 'Mutual Fund' };
  await show({ type: 'other' }, undefined, { ...answerDocument(HoldingSecurityFieldsFragmentDoc), ...fund });
  expect(screen.getByText('Village Fund')).toBeOnTheScreen();
  expect(screen.getByText('Mutual Fund')).toBeOnTheScreen();
});

test('changing the type of a holding without a quantity sends none', async () => {
  const { requestsOf } = await show({ isManual: false, quantity: null });
  await userEvent.press(screen.getByRole('button', { name: /Type/ }));
  await userEvent.press(await screen.findByRole('radio', { name: 'Loan' }));
  // The input must match as a whole, so a quantity sent as null or 0 would fail here.
  await waitFor(() =>
    expect(requestsOf(UPDATE_HOLDING_MUTATION)).toEqual([{ input: { id: 'h', securityType: 'loan' } }]),
  );
});

// Both rows change the quantity from 3 to 8. An answer with errors means that nothing was saved,
// so 3 returns. After a lost connection the server may have saved the edit, so 8 stays.
test.each([
  ['is refused is taken back', { updateHolding: { holding: null, errors: { message: 'Not that many.' } } }, '3'],
  ['may have been saved stays', new Error('No connection'), '8'],
])('an edit that %s, and is told', async (_, outcome, shown) => {
  // Spying again on a method that is already spied on gives the same spy, so its calls are
  // cleared. Otherwise the alert of the first row could count towards the second.
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  await show({ isManual: true }, { answers: [answer(UPDATE_HOLDING_MUTATION, outcome)] });
  await fireEvent.changeText(screen.getByLabelText('Quantity'), '8');
  // Leaving the field completes the edit, as it would for a member who moves on.
  await fireEvent(screen.getByLabelText('Quantity'), 'blur');
  await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
  expect(await screen.findByDisplayValue(shown)).toBeOnTheScreen();
});

test('the cost shows what the server makes of another quantity', async () => {
  // The screen starts with a quantity of 3 and a cost basis of 90. The answer's costBasis of 30
  // takes its place and is displayed as $30.00.
  const holding = { id: 'h', type: 'equity', isManual: true, quantity: 1, costBasis: 30 };
  await show(
    { isManual: true },
    { answers: [answer(UPDATE_HOLDING_MUTATION, { updateHolding: { holding, errors: null } })] },
  );
  await fireEvent.changeText(screen.getByLabelText('Quantity'), '1');
  await fireEvent(screen.getByLabelText('Quantity'), 'blur');
  expect(await screen.findByDisplayValue('$30.00')).toBeOnTheScreen();
});
