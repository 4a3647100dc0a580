/*
 * Presses a disabled option and then an enabled one, and checks that just the second is reported
 * and closes the screen.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { ListSelection } from './ListSelection';

test('hands back the chosen option and leaves; a disabled one does nothing', async () => {
  const savings = { value: 'savings', title: 'Savings' };
  const data = [{ value: 'checking', title: 'Checking' }, savings, { value: 'old', title: 'Closed', disabled: true }];
  const onSelect = jest.fn();
  const { close } = await renderWithApp(
    <ListSelection sections={[{ data }]} selectedValue="checking" onSelect={onSelect} />,
  );
  // `getByRole` fails on more than one match, so this also proves that a single option is checked.
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('Checking');

  await fireEvent.press(screen.getByRole('radio', { name: 'Closed' }));
  await fireEvent.press(screen.getByRole('radio', { name: 'Savings' }));
  // The whole option is expected, not just its value, and in one call, so the earlier press on the
  // disabled one left no trace.
  expect(onSelect.mock.calls).toEqual([[savings]]);
  expect(close).toHaveBeenCalledTimes(1);
});
