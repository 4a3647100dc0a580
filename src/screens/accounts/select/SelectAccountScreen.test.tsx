/*
 * Runs the account chooser against a mocked account list and checks both ends of a choice: it
 * closes after success and stays open with an alert after a failure.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { Mobile_GetAccountOptionsDocument } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { SelectAccountScreen } from './SelectAccountScreen';

/**
 * Each account covers one case: active, sync disabled, not matching the search, and deactivated.
 */
const answers = [
  answer(Mobile_GetAccountOptionsDocument, {
    accounts: [
      { id: '1', displayName: 'Joint Checking', syncDisabled: false },
      { id: '2', displayName: 'Old Checking', syncDisabled: true },
      { id: '3', displayName: 'Travel Card', syncDisabled: false },
      { id: '4', displayName: 'Checking jar', syncDisabled: false, deactivatedAt: '2026-01-31' },
    ],
  }),
];

test('searches the accounts that take something new, and closes with the chosen one', async () => {
  const onSelect = jest.fn();
  const { close } = await renderWithApp(
    <SelectAccountScreen accountId="3" includeSyncDisabled={false} onSelect={onSelect} />,
    { answers },
  );
  expect(await screen.findByRole('radio', { name: 'Travel Card' })).toBeChecked();

  await userEvent.type(screen.getByPlaceholderText('Search'), 'CHECK');
  // Of the four accounts, 'Old Checking' is excluded by includeSyncDisabled, 'Checking jar' by its
  // deactivation and 'Travel Card' by the search, which leaves 'Joint Checking'. The wait is
  // needed because the search is debounced.
  await waitFor(() => expect(screen.getAllByRole('radio')).toHaveLength(1));
  await userEvent.press(screen.getByRole('radio', { name: 'Joint Checking' }));
  expect(onSelect).toHaveBeenCalledWith('1');
  expect(close).toHaveBeenCalled();
});

// includeSyncDisabled is not passed here, so 'Old Checking' is offered and can be pressed.
test('stays, and says so, when the choice could not be saved', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const { close } = await renderWithApp(<SelectAccountScreen onSelect={() => Promise.reject(new Error('No'))} />, {
    answers,
  });
  await userEvent.press(await screen.findByRole('radio', { name: 'Old Checking' }));
  expect(alert).toHaveBeenCalled();
  expect(close).not.toHaveBeenCalled();
});
