import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { HoldingFieldsFragmentDoc, type HoldingFieldsFragment } from '@common/generated/graphql';
import { answerDocument } from '@common/mocks/answerDocument';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { UPDATE_HOLDING_MUTATION } from '../documents';
import { HoldingDetailScreen } from './HoldingDetailScreen';

function show(fields: Partial<HoldingFieldsFragment>, options?: AppOptions) {
  const holding = {
    ...answerDocument(HoldingFieldsFragmentDoc),
    id: 'h',
    type: 'equity',
    quantity: 3,
    costBasis: 90,
    ...fields,
  };
  return renderWithApp(<HoldingDetailScreen holding={holding} security={null} />, options);
}

test.each([
  [true, ['Type', 'Quantity', 'Cost']],
  [false, ['Type', 'Quantity', 'Value']],
])('a holding with isManual %p shows %j', async (isManual, labels) => {
  await show({ isManual });
  expect(['Type', 'Quantity', 'Cost', 'Value'].filter((label) => screen.queryByText(label))).toEqual(labels);
  expect(screen.getByText('Historical data not available for this holding')).toBeOnTheScreen();
});

test('changing the type of a holding without a quantity sends none', async () => {
  const { requestsOf } = await show({ isManual: false, quantity: null });
  await userEvent.press(screen.getByRole('button', { name: /Type/ }));
  await userEvent.press(await screen.findByRole('radio', { name: 'Loan' }));
  await waitFor(
    () =>
      expect(requestsOf(UPDATE_HOLDING_MUTATION)).toEqual([
        { input: { id: 'h', securityType: 'loan', costBasis: 90 } },
      ]),
    { timeout: 5000 },
  );
});

test('an edit that never reached the server is told and taken back', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  await show({ isManual: true }, { answers: [answer(UPDATE_HOLDING_MUTATION, new Error('No connection'))] });
  await fireEvent.changeText(screen.getByLabelText('Quantity'), '8');
  await fireEvent(screen.getByLabelText('Quantity'), 'blur');
  await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
  expect(await screen.findByDisplayValue('3')).toBeOnTheScreen();
});
