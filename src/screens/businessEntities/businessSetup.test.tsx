/*
 * Tests the settings screen, the business form and the bulk edit of accounts as a user would work
 * them, and checks what reaches the server. Answers are replaced midway to stand for a save or for
 * somebody else's change. The account tests share `chooseBakery`, which leaves the modal with one
 * unsaved choice.
 */
import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import type { ListSelectScreenProps } from '@/components/forms/listSelect/ListSelectScreen';
import { announceChanges } from '@/lib/graphQl/changes';
import { showAlert } from '@/platform/alert';
import {
  BusinessEntityStructure,
  Common_GetAccountsForEditingEntitiesDocument,
  Common_GetBusinessEntitiesDocument,
  Common_GetHouseholdPreferencesDocument as PREFERENCES,
  Common_UpdateAccountsForEditingEntitiesDocument as SAVE_ACCOUNTS,
  Common_UpdateHouseholdPreferencesDocument as SAVE_PREFERENCES,
  Common_UpsertBusinessEntityDocument as SAVE_BUSINESS,
  type BusinessEntityFieldsFragment,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { BulkEditAccountBusinessEntityModal } from './accounts/BulkEditAccountBusinessEntityModal';
import { BusinessesSettingsScreen } from './BusinessesSettingsScreen';
import { BusinessEntityForm } from './form/BusinessEntityForm';

// Jest lifts this above the imports, so the form gets the mock. No dialog opens and no button in
// it is pressed; the test just reads what would have been asked.
jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }));

/**
 * A complete saved business. Its notes are filled so that a test can empty them, and its count of
 * transactions is replaced where the question depends on it.
 */
const BAKERY: BusinessEntityFieldsFragment = {
  __typename: 'BusinessEntity',
  id: 'bakery',
  name: 'Bakery',
  description: null,
  notes: 'Saturdays',
  structure: BusinessEntityStructure.LLC,
  color: '#e2f0bd',
  logoUrl: null,
  createdAt: '2026-01-01T00:00:00Z',
  updatedAt: '2026-01-01T00:00:00Z',
  accounts: [],
  accountsCount: 0,
  transactionsCount: 0,
};

test('a budget that leaves out businesses can take them in again after the last one was removed', async () => {
  const { requestsOf, setAnswer } = await renderWithApp(<BusinessesSettingsScreen />, {
    answers: [
      answer(Common_GetBusinessEntitiesDocument, { businessEntities: [] }),
      answer(PREFERENCES, { householdPreferences: { excludeBusinessFromBudget: true } }),
    ],
  });
  const included = await screen.findByRole('switch', { name: /Include in budgeting/ });
  expect(included).not.toBeChecked();
  // From here the server says that businesses are included. It is set before the press, so that a
  // reading after the save agrees with the switch.
  setAnswer(answer(PREFERENCES, { householdPreferences: { excludeBusinessFromBudget: false } }));
  await userEvent.press(included);
  await waitFor(() => expect(requestsOf(SAVE_PREFERENCES)).toEqual([{ input: { excludeBusinessFromBudget: false } }]));
  // There is no business and no exclusion any more, so the switch is still here only because the
  // screen remembers that it was off.
  expect(screen.getByRole('switch', { name: /Include in budgeting/ })).toBeOnTheScreen();
});

describe('the form', () => {
  test('takes away notes that have been emptied, and leaves a saved logo alone', async () => {
    const onDone = jest.fn();
    const { requestsOf } = await renderWithApp(<BusinessEntityForm businessEntity={BAKERY} onDone={onDone} />, {
      answers: [answer(SAVE_BUSINESS, { upsertBusinessEntity: { errors: null } })],
    });
    await userEvent.clear(screen.getByDisplayValue('Saturdays'));
    await userEvent.press(screen.getByRole('button', { name: 'Save business' }));

    await waitFor(() => expect(onDone).toHaveBeenCalled());
    const [{ input }] = requestsOf(SAVE_BUSINESS) as [{ input: object }];
    // Only the id and the changed notes are sent. Emptied notes go as an empty string, together
    // with the text they replace; a `logoUrl` key, even one with null, would fail the comparison.
    expect(input).toEqual({ id: 'bakery', notes: '', previousNotes: 'Saturdays' });
  });

  test('names what is missing, and sends nothing', async () => {
    const { requestsOf } = await renderWithApp(<BusinessEntityForm onDone={jest.fn()} />);
    // Two spaces don't make a name, so the field still counts as missing.
    await userEvent.type(screen.getByPlaceholderText('Business name'), '  ');
    await userEvent.press(screen.getByRole('button', { name: 'Save business' }));
    expect(await screen.findAllByText('This field is required')).toHaveLength(2);
    expect(requestsOf(SAVE_BUSINESS)).toEqual([]);
  });

  // Without transactions the question is short; with 3 it also says how many of them pass to the
  // household.
  test.each([
    [0, 'Remove "Bakery"?'],
    [3, 'Remove "Bakery"? Its 3 transactions will be the household’s. This can’t be undone.'],
  ])('asks before it removes a business with %d transactions', async (transactionsCount, question) => {
    await renderWithApp(<BusinessEntityForm businessEntity={{ ...BAKERY, transactionsCount }} onDone={jest.fn()} />);
    await userEvent.press(screen.getByRole('button', { name: 'Remove business' }));
    // The second argument of the alert is its message. The last call is read because both cases
    // use the same mock.
    expect(jest.mocked(showAlert).mock.lastCall?.[1]).toBe(question);
  });
});

describe('the accounts of the businesses', () => {
  // Ids equal names here, so 'Bakery' serves as both in the expectations. Called without names, it
  // answers that no business is left.
  const accounts = (...businesses: string[]) =>
    answer(Common_GetAccountsForEditingEntitiesDocument, {
      accountTypeSummaries: [{ accounts: [{ id: '1', displayName: 'Wallet', businessEntity: null }] }],
      businessEntities: businesses.map((name) => ({ id: name, name })),
    });

  async function chooseBakery() {
    const app = await renderWithApp(<BulkEditAccountBusinessEntityModal />, { answers: [accounts('Bakery')] });
    await userEvent.press(await screen.findByRole('button', { name: 'Wallet: Household' }));
    // The chooser is a screen of its own, which the test app records but doesn't draw. Calling its
    // callback stands for the user's pick.
    const { onChangeSelected } = app.opened[0]?.props as ListSelectScreenProps;
    await act(() => onChangeSelected?.([{ value: 'Bakery', title: 'Bakery' }]));
    expect(screen.getByRole('button', { name: 'Wallet: Bakery' })).toBeOnTheScreen();
    return app;
  }

  test('are saved together', async () => {
    const { requestsOf, close } = await chooseBakery();
    await userEvent.press(screen.getByRole('button', { name: 'Save' }));
    await waitFor(() => expect(close).toHaveBeenCalled());
    // The wallet starts out in the household, so its new business is a change and makes up the
    // whole input.
    expect(requestsOf(SAVE_ACCOUNTS)).toEqual([{ input: [{ id: '1', businessEntityId: 'Bakery' }] }]);
  });

  test('never get a business that has been deleted meanwhile', async () => {
    const { requestsOf, close, setAnswer } = await chooseBakery();
    setAnswer(accounts());
    // Makes the open modal load again, this time without the bakery. The wallet then falls back to
    // its saved value, the household.
    await act(() => announceChanges('businesses'));
    expect(await screen.findByRole('button', { name: 'Wallet: Household' })).toBeOnTheScreen();

    await userEvent.press(screen.getByRole('button', { name: 'Save' }));
    await waitFor(() => expect(close).toHaveBeenCalled());
    // With the choice gone nothing differs from what is saved, so the page closes without a
    // request.
    expect(requestsOf(SAVE_ACCOUNTS)).toEqual([]);
  });
});
