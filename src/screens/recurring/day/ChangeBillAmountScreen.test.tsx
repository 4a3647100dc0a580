/*
 * Drives the amount form through the rendered screen, to tell an empty field from a typed zero.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { ChangeBillAmountScreen } from './ChangeBillAmountScreen';

test('an emptied amount is missing, and not a bill of $0', async () => {
  const { close } = await renderWithApp(<ChangeBillAmountScreen statementId="card" name="Card" amount={-120.5} />);
  const amount = screen.getByLabelText('Statement amount');
  // Clearing the field must leave no value; read as 0, it would pass the required check and save.
  await fireEvent.changeText(amount, '');
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(await screen.findByRole('alert')).toHaveTextContent(/required/);
  expect(close).not.toHaveBeenCalled();

  await fireEvent.changeText(amount, '$0');
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  // Closing follows an awaited write, so the test has to wait for it.
  await waitFor(() => expect(close).toHaveBeenCalled());
});
