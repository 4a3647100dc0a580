/*
 * Drives the date field as a user would: press the label, pick a day on the calendar, then leave
 * by a named button. The native picker is mocked by a plain element name, so a pick is an event
 * fired on it by hand. The checks cover local dates, bounds, closing without a choice, and what a
 * screen reader gets.
 */
import { passTime } from '@test/passTime';
import { fireEvent, screen } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { renderWithApp } from '@test/renderWithApp';
import { QelDateField, type QelDateFieldProps } from './QelDateField';

jest.mock('@react-native-community/datetimepicker', () => 'DateTimePicker');

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Pressing the label must be enough to open the picker. `props` is spread last, so a test may
 * replace the mocks, but the returned ones would then see no calls.
 */
async function openField(props: QelDateFieldProps) {
  const onValueChange = jest.fn();
  const onClose = jest.fn();
  await renderWithApp(<QelDateField label="Birthday" onValueChange={onValueChange} onClose={onClose} {...props} />);
  await fireEvent.press(screen.getByText('Birthday'));
  return { onValueChange, onClose };
}

const pick = (day: Date) => fireEvent(screen.getByTestId('date-calendar'), 'valueChange', {}, day);

/**
 * The close callback is checked right after this, so the fake clock is moved on by a second first.
 */
async function leaveBy(name: string) {
  await fireEvent.press(screen.getByRole('button', { name }));
  await passTime(1000);
}

// In any zone but UTC, one of the two ends of a day falls on another day in UTC.
test.each([0, 23])('a day picked at %d o’clock comes back as that local day', async (hour) => {
  const { onValueChange, onClose } = await openField({ value: '2024-01-15' });
  expect(screen.getByText('January 15, 2024')).toBeOnTheScreen();
  expect(screen.getByTestId('date-calendar')).toHaveProp('value', new Date(2024, 0, 15));

  await pick(new Date(2024, 2, 10, hour, 30));
  await leaveBy('Confirm');

  // Month index 2 is March. Comparing the whole call list also proves that the date was reported
  // just once.
  expect(onValueChange.mock.calls).toEqual([['2024-03-10']]);
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('closing without confirming chooses nothing', async () => {
  const { onValueChange, onClose } = await openField({ value: '' });
  await pick(new Date(2024, 2, 10));
  await leaveBy('Close');

  expect(onValueChange).not.toHaveBeenCalled();
  expect(onClose).toHaveBeenCalledTimes(1);
});

// Confirming without a pick gives the upper bound in place of 2030-01-01, and the bound's hour,
// 18, is dropped from the result.
test('a value beyond the bounds cannot be confirmed', async () => {
  const { onValueChange } = await openField({ value: '2030-01-01', maxDate: DateTime.local(2024, 5, 1, 18) });
  await leaveBy('Confirm');
  expect(onValueChange).toHaveBeenCalledWith('2024-05-01');
});

test('a screen reader that knows no "labelled by" still hears the label and the date', async () => {
  await renderWithApp(<QelDateField label="Birthday" value="2024-01-15" />);
  const button = screen.getByRole('button', { value: { text: 'January 15, 2024' } });
  expect(button).toHaveProp('accessibilityLabel', 'Birthday');
});

test('a disabled field stays shut', async () => {
  await openField({ disabled: true });
  expect(screen.queryByTestId('date-calendar')).toBeNull();
});
