/*
 * Tests the settings screen against mocked GraphQL answers. One test follows a load that fails,
 * succeeds on retry and then fails on refresh; the other checks that removing a rollover asks
 * first and writes only after consent.
 */
import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { showAlert } from '@/platform/alert';
import { BudgetSystem } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { BudgetSettingsScreen } from './BudgetSettingsScreen';
import { GET_BUDGET_SETTINGS_QUERY, UPDATE_BUDGET_SETTINGS_MUTATION } from './documents';

// The mocked alert shows nothing, so a test has to press one of its buttons through answerWith.
jest.mock('@/platform/alert');

test('a failed load can be tried again, and a failed refresh keeps the form', async () => {
  const { client, setAnswer } = await renderWithApp(<BudgetSettingsScreen />, {
    answers: [answer(GET_BUDGET_SETTINGS_QUERY, new Error('Down'))],
  });
  const retry = await screen.findByRole('button', { name: 'Try again' });
  expect(screen.getByText('Sorry, there was an error loading the settings.')).toBeOnTheScreen();

  setAnswer(answer(GET_BUDGET_SETTINGS_QUERY, { budgetSystem: BudgetSystem.FIXED_AND_FLEX }));
  await userEvent.press(retry);
  expect(await screen.findByRole('radio', { name: /Flex Budget/, checked: true })).toBeOnTheScreen();

  setAnswer(answer(GET_BUDGET_SETTINGS_QUERY, new Error('Down')));
  // The rejected refetch is swallowed here because the failure is intended; what counts is that
  // the form is still there afterwards.
  await act(() => client.refetchQueries({ include: [GET_BUDGET_SETTINGS_QUERY] }).catch(() => {}));
  expect(screen.getByRole('radio', { name: /Flex Budget/ })).toBeOnTheScreen();
});

test('the flexible rollover, with what it has carried, is removed only after a yes', async () => {
  const { requestsOf } = await renderWithApp(<BudgetSettingsScreen />, {
    answers: [
      answer(GET_BUDGET_SETTINGS_QUERY, {
        budgetSystem: BudgetSystem.FIXED_AND_FLEX,
        flexExpenseRolloverPeriod: { startMonth: '2026-01-01', startingBalance: 0 },
      }),
    ],
  });
  // Answers one alert only, by calling the handler of the button with this title, so it must be
  // called again before each press of Save.
  const answerWith = (title: string) =>
    jest.mocked(showAlert).mockImplementationOnce((_title, _message, buttons) => {
      buttons?.find(({ text }) => text === title)?.onPress?.();
    });

  // The loaded period makes the switch start on, so this press turns it off.
  await userEvent.press(await screen.findByRole('switch', { name: 'Make your Flexible budget a rollover' }));
  answerWith('Cancel');
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(showAlert).toHaveBeenCalledTimes(1);
  expect(requestsOf(UPDATE_BUDGET_SETTINGS_MUTATION)).toEqual([]);

  // Cancelling left the switch off, so saving again asks the same question.
  answerWith('Delete');
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  // The array must match in length, so this also proves that a single request was sent.
  await waitFor(() =>
    expect(requestsOf(UPDATE_BUDGET_SETTINGS_MUTATION)).toMatchObject([{ input: { rolloverEnabled: false } }]),
  );
});
