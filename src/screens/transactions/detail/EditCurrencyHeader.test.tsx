/*
 * Checks that the amount header hands its parent a signed number when the field is left, and not
 * while it is being edited. Each test focuses the field, edits by the switch or by text, leaves it
 * by a blur or an unmount, and then reads the recorded calls.
 */
import { fireEvent, screen, userEvent } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { EditCurrencyHeader } from './EditCurrencyHeader';

const amount = () => screen.getByLabelText('Amount');

test('reports the signed amount only when the field is left', async () => {
  const onChange = jest.fn();
  await renderWithApp(<EditCurrencyHeader value={-42.5} onChange={onChange} showNegativeSignWhenDebit />);
  expect(amount()).toHaveDisplayValue('-$42.50');

  await fireEvent(amount(), 'focus');
  await userEvent.press(screen.getByRole('radio', { name: 'Credit' }));
  expect(amount()).toHaveDisplayValue('+$42.50');
  expect(onChange).not.toHaveBeenCalled();

  await fireEvent(amount(), 'blur');
  expect(onChange.mock.calls).toEqual([[42.5]]);
  // The switch is drawn only while the field has the focus.
  expect(screen.queryByRole('radio')).toBeNull();
});

test('income that arrives later stays income through a focus and a blur', async () => {
  const onChange = jest.fn();
  const { rerender } = await renderWithApp(<EditCurrencyHeader value={-42.5} onChange={onChange} />);
  await rerender(<EditCurrencyHeader value={128} onChange={onChange} />);

  await fireEvent(amount(), 'focus');
  // The text has no sign. 130 stays positive because the unit comes from the draft's 128, not from
  // the -42.5 of the first render.
  await fireEvent.changeText(amount(), '$130');
  await fireEvent(amount(), 'blur');
  expect(onChange.mock.calls).toEqual([[130]]);
});

test('an emptied amount changes nothing, and one that its screen closes on is saved', async () => {
  const onChange = jest.fn();
  await renderWithApp(<EditCurrencyHeader value={-42.5} onChange={onChange} />);
  await fireEvent(amount(), 'focus');
  await fireEvent.changeText(amount(), '');
  await fireEvent(amount(), 'blur');
  expect(onChange).not.toHaveBeenCalled();
  expect(amount()).toHaveDisplayValue('$42.50');

  await fireEvent(amount(), 'focus');
  await fireEvent.changeText(amount(), '$7');
  await screen.unmount();
  // The debit sign outlives the emptied field, so a typed 7 is saved as -7.
  expect(onChange.mock.calls).toEqual([[-7]]);
});
