/*
 * Tests the customise screen from the outside: it renders the screen with prepared answers,
 * presses rows and buttons, and checks the requests, alerts, analytics and closing that follow.
 * Most cases begin with the saved fixture, in which Transactions and Net worth are switched on and
 * listed. The others cover a failed first read and the conditions for listing the recap.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { analyticsMessages } from '@/lib/analytics/pipeline';
import {
  Common_GetHouseholdPreferencesDocument,
  Common_UpdateDashboardConfigDocument as UPDATE,
  GetDashboardConfigDocument,
  Mobile_HasWeeklyRecapDocument,
} from '@common/generated/graphql';
import { answer, never, renderWithApp } from '@test/renderWithApp';
import { configAnswer, household, SAVED_CONFIG } from '../dashboard.fixtures';
import { CustomizeDashboardScreen } from './CustomizeDashboardScreen';

/** Presses a row without taking any time: on a busy machine, a press could last long enough to begin a drag. */
const toggle = async (name: string) => fireEvent.press(await screen.findByRole('checkbox', { name }));
/**
 * Expects the button to be there already, so a row must have been found first.
 */
const apply = () => userEvent.press(screen.getByRole('button', { name: 'Apply' }));

// Transactions goes off and Investments on, while Net worth goes off and on again and so ends as
// it began. Only the first two may appear in the request and in the events.
test('saves the edits, and nothing else', async () => {
  const saved = answer(UPDATE, { updateDashboardConfig: { household: household(SAVED_CONFIG) } });
  const { requestsOf, close } = await renderWithApp(<CustomizeDashboardScreen />, { answers: [configAnswer(), saved] });
  // Drops what rendering has recorded, so that the check below sees only the events of editing and
  // saving.
  analyticsMessages.clear();
  await toggle('Transactions');
  await toggle('Investments');
  await toggle('Net worth');
  await toggle('Net worth');
  // This widget is in the saved layout and enabled, but has no card, so it gets no row.
  expect(screen.queryByText('Savings goals')).toBeNull();
  await apply();

  await waitFor(() => expect(close).toHaveBeenCalled());
  // The input holds just the differences from the saved config: no layout, as nothing was moved,
  // and no net_worth. The filter of transactions goes along untouched.
  expect(JSON.parse(requestsOf(UPDATE)[0]?.input ?? '')).toEqual({
    mobile: { widgets: { transactions: { enabled: false, filter: 'kept' }, investments: { enabled: true } } },
  });
  expect(analyticsMessages.getRecent().map(({ name, properties }) => [name, properties?.type])).toEqual([
    ['Dashboard Widget Removed', 'transactions'],
    ['Dashboard Widget Added', 'investments'],
  ]);
});

test('takes no further edits while the dashboard is saved, since they would be lost', async () => {
  // The update's answer never comes, which keeps the screen in its saving state for the rest of
  // the test.
  await renderWithApp(<CustomizeDashboardScreen />, { answers: [configAnswer(), answer(UPDATE, never)] });
  await toggle('Investments');
  await apply();
  await toggle('Transactions');
  // The edit made before "Apply" stays. The press on Transactions came after it and had no effect,
  // so that row is still checked.
  expect(screen.getByRole('checkbox', { name: 'Investments' })).toBeChecked();
  expect(screen.getByRole('checkbox', { name: 'Transactions' })).toBeChecked();
});

test('refuses a dashboard without cards', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const { requestsOf, close } = await renderWithApp(<CustomizeDashboardScreen />, { answers: [configAnswer()] });
  // These two are the only enabled widgets with a row. The fixture also enables savings_goals and
  // weather, but they aren't listed and don't count towards the minimum.
  await toggle('Transactions');
  await toggle('Net worth');
  await apply();

  expect(alert.mock.lastCall?.[0]).toBe('Please enable at least one widget.');
  // The check comes before the write, so no request leaves and the screen stays open.
  expect(requestsOf(UPDATE)).toEqual([]);
  expect(close).not.toHaveBeenCalled();
});

test('offers no "Apply" until the saved dashboard is known', async () => {
  // Makes the first read fail, which brings up the retry button in place of the rows.
  const answers = [answer(GetDashboardConfigDocument, new Error('Offline'))];
  const { setAnswer } = await renderWithApp(<CustomizeDashboardScreen />, { answers });
  const retry = await screen.findByRole('button', { name: 'Try again' });
  expect(screen.queryByRole('button', { name: 'Apply' })).toBeNull();

  // The answer has to be replaced before the press, as the press sends the next read.
  setAnswer(configAnswer());
  await userEvent.press(retry);
  expect(await screen.findByRole('button', { name: 'Apply' })).toBeOnTheScreen();
});

// The recap needs both conditions: one row for true and true, none when either is false.
test.each([
  [true, true],
  [false, true],
  [true, false],
])(
  'lists the recap if AI features are on (%s) and there is a week to tell (%s)',
  async (aiAssistantEnabled, hasRecap) => {
    // Neither widget has settings, yet both can be listed, since rows come from the layout and
    // start as switched off.
    const config = { layout: [['plan', 'recap']], widgets: {} };
    const preferences = answer(Common_GetHouseholdPreferencesDocument, {
      householdPreferences: { aiAssistantEnabled },
    });
    const answers = [
      configAnswer({ web: config, mobile: config }),
      preferences,
      answer(Mobile_HasWeeklyRecapDocument, { hasRecap }),
    ];
    await renderWithApp(<CustomizeDashboardScreen />, { answers });
    // Waits for the rows to be drawn. Before that the recap would be absent in any case, and a
    // count of 0 would prove nothing.
    await screen.findByRole('checkbox', { name: 'Budget' });
    await waitFor(() =>
      expect(screen.queryAllByRole('checkbox', { name: 'Weekly Recap' })).toHaveLength(
        aiAssistantEnabled && hasRecap ? 1 : 0,
      ),
    );
  },
);
