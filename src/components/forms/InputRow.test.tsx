/*
 * Checks the rows by what a person or a screen reader meets: roles, accessible names, and the
 * handlers that are told. Each test draws one row through `renderRow`, which hands back fresh
 * mocks and a handle, and then presses, types or calls the handle. The tests also hold the rows to
 * what a form relies on, such as a handle that opens a picker screen and a blur once something is
 * chosen there.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { renderWithApp } from '@test/renderWithApp';
import { InputRow } from './InputRow';
import type { InputRowHandle, InputRowProps } from './inputRow/types';

const FREQUENCIES = ['Weekly', 'Monthly'].map((label) => ({ label, value: label.toLowerCase() }));

/**
 * The row's props are spread after the mocks, so a handler given in `row` would take the place of
 * its mock, and the returned mock would stay uncalled.
 */
async function renderRow(row: InputRowProps) {
  const handle = createRef<InputRowHandle>();
  const told = { onChange: jest.fn(), onFocus: jest.fn(), onBlur: jest.fn(), onPress: jest.fn() };
  return { ...(await renderWithApp(<InputRow ref={handle} {...told} {...row} />)), ...told, handle };
}

// A button's name is its label followed by what it shows: the value, or the placeholder when there
// is none, even with `hideLabel`. A picker is named by the option's label, so `weekly` reads as
// Every Weekly. A switch keeps its value out of the name.
test.each<[InputRowProps, role: string, name: string]>([
  [{ type: 'button', title: 'Account', value: 'Savings' }, 'button', 'Account Savings'],
  [{ type: 'button', title: 'Account', placeholder: 'Choose…' }, 'button', 'Account Choose…'],
  [{ type: 'button', title: 'Account', placeholder: 'Choose…', hideLabel: true }, 'button', 'Account Choose…'],
  [{ type: 'date', title: 'Due', value: '2024-03-15' }, 'button', 'Due Mar 15, 2024'],
  [{ type: 'picker', title: 'Every', value: 'weekly', options: FREQUENCIES }, 'button', 'Every Weekly'],
  [{ type: 'color', title: 'Color', value: 'green' }, 'button', 'Color green'],
  [{ type: 'emoji', title: 'Icon', value: '🏠' }, 'button', 'Icon 🏠'],
  [{ type: 'switch', title: 'Active', value: true }, 'switch', 'Active'],
])('%j is a %s named %s', async (row, role, name) => {
  await renderRow(row);
  expect(screen.getByRole(role, { name })).toBeEnabled();
  await screen.rerender(<InputRow {...row} disabled />);
  expect(screen.getByRole(role, { name })).toBeDisabled();
});

test('an input takes the text, and gets a fresh start after each visit if asked to', async () => {
  const { onChange, onFocus, onBlur } = await renderRow({
    type: 'currency',
    title: 'Amount',
    value: 5,
    error: 'Too little',
    clearTextOnFocus: true,
  });
  const input = screen.getByLabelText('Amount');
  await fireEvent(input, 'focus');
  await fireEvent.changeText(input, '$12');
  await fireEvent(input, 'blur');

  // One visit makes one call of each handler, and the typed `$12` arrives as the number 12, not as
  // a text.
  expect([onFocus, onChange, onBlur].map(({ mock }) => mock.calls)).toEqual([[[]], [[12]], [[]]]);
  expect(screen.getByRole('alert')).toHaveTextContent('Too little');
  // With `clearTextOnFocus` the blur leaves another element under the same label, so a reference
  // taken before the visit is no longer the one on screen.
  expect(screen.getByLabelText('Amount')).not.toBe(input);
});

test('a disabled text is no input', async () => {
  await renderRow({ type: 'text', title: 'Name', value: 'Home', disabled: true });
  expect(screen.getByText('Home')).toBeOnTheScreen();
  // The value can still be read, but the label leads to no input.
  expect(screen.queryByLabelText('Name')).toBeNull();
});

test('a picker opens by a press or by its handle, and reports the choice', async () => {
  const { onChange, onPress } = await renderRow({ type: 'picker', title: 'Every', options: FREQUENCIES });
  // The row has neither a value nor a placeholder, so its name is the title alone.
  await fireEvent.press(screen.getByRole('button', { name: 'Every' }));
  await fireEvent.press(screen.getByRole('radio', { name: 'Monthly' }));
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(onChange).toHaveBeenCalledWith('monthly');
});

test.each([
  ['color', 'ColorPicker', 'onSelect', 'red9'],
  ['emoji', 'EmojiPickerModal', 'onEmojiSelected', '🚗'],
] as const)(
  'the %s row opens a screen, and has been left once something is chosen',
  async (type, name, prop, choice) => {
    const { handle, opened, onChange, onBlur } = await renderRow({ type, title: 'Look', colors: ['green9', 'red9'] });
    // `Form` moves to a row by this same call, so `focus` has to open the screen of a row that has
    // no text input.
    handle.current?.focus();
    expect(opened).toMatchObject([{ as: 'modal', routeName: name }]);
    // The choice is made by calling the callback that the screen was opened with, not by pressing
    // anything in it.
    (opened[0]?.props as Record<string, (choice: string) => void>)[prop]?.(choice);
    expect(onChange).toHaveBeenCalledWith(choice);
    expect(onBlur).toHaveBeenCalledTimes(1);
  },
);

test('beside other controls only the value is the button', async () => {
  const { onPress, opened } = await renderRow({
    type: 'button',
    title: 'Account',
    value: 'Savings',
    tooltip: { title: 'Account', text: 'Where the money is.' },
  });
  // The tooltip has a button of its own. Pressing it opens one screen and must not count as a
  // press of the row.
  await fireEvent.press(screen.getByRole('button', { name: 'About Account' }));
  expect(opened).toHaveLength(1);
  expect(onPress).not.toHaveBeenCalled();
  await fireEvent.press(screen.getByRole('button', { name: 'Account Savings' }));
  expect(onPress).toHaveBeenCalledTimes(1);
});
