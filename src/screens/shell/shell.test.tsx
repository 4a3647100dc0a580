/*
 * Covers the select sheet and the crash feedback form as a person would use them, by role, label
 * and text. Sending and alerts are mocked, so the tests can make a report fail and read what the
 * alert was given.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { sendUserFeedback } from '@/lib/errors/sendUserFeedback';
import { showAlert } from '@/platform/alert';
import { renderWithApp } from '@test/renderWithApp';
import { ErrorFeedbackScreen } from './ErrorFeedbackScreen';
import { SelectSlideOverModal } from './SelectSlideOverModal';

jest.mock('@/lib/errors/sendUserFeedback');
jest.mock('@/platform/alert');

const OPTIONS = [
  { value: 'month', label: 'Monthly' },
  { value: 'year', label: 'Yearly' },
];

// The last column is the complete list of calls: [['month']] means one call with one argument, []
// none at all. Yearly is chosen from the start, so its row also shows that picking the current
// choice is still reported.
test.each([
  ['radio', 'Monthly', [['month']]],
  ['radio', 'Yearly', [['year']]],
  ['button', 'Done', []],
])('in the select sheet, the %s "%s" closes it and reports %j', async (role, name, reported) => {
  const onChange = jest.fn();
  const { close } = await renderWithApp(
    <SelectSlideOverModal title="Period" options={OPTIONS} value="year" onChange={onChange} />,
  );
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('Yearly');

  await userEvent.press(screen.getByRole(role, { name }));
  expect(onChange.mock.calls).toEqual(reported);
  // Exactly one dismissal is expected, by a row as much as by Done.
  expect(close.mock.calls).toEqual([['dismissModal']]);
});

test('a crash report needs a comment, and offers the restart even when it could not be sent', async () => {
  // Every send fails in this test, so the alert expected at the end can only appear if the failure
  // is swallowed.
  jest.mocked(sendUserFeedback).mockRejectedValue(new Error('Offline'));
  await renderWithApp(<ErrorFeedbackScreen />);
  const submit = () => userEvent.press(screen.getByRole('button', { name: 'Submit Crash Report' }));

  await submit();
  expect(screen.getByText('This field is required')).toBeOnTheScreen();
  await userEvent.type(screen.getByLabelText('What happened?'), 'It froze');
  await submit();
  // Two presses but one call: the first was stopped by the empty field.
  expect(jest.mocked(sendUserFeedback).mock.calls).toEqual([['It froze']]);
  expect(showAlert).toHaveBeenCalledWith('Thank You', expect.any(String), [
    expect.objectContaining({ text: 'Restart App' }),
  ]);
});
