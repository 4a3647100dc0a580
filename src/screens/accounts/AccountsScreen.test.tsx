/*
 * Renders the whole accounts screen with canned answers to its queries, then checks what is shown
 * and what was requested. The tests share one set of accounts and one two-day history, and their
 * expected amounts are worked out from these. A test changes the setup by passing its own answers
 * or state to `renderScreen`.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { Common_GetAggregateSnapshotsDocument, type AccountFieldsFragment } from '@common/generated/graphql';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { CREDIT, makeAccount } from './shared/accounts.fixtures';
import { AccountsScreen } from './AccountsScreen';
import { GET_ACCOUNTS } from './shared/documents';
import { GET_DISPLAY_BALANCE_AT_DATE_QUERY } from './netWorth/documents';

/**
 * The overrides are spread last, so a test account can replace even the card defaults.
 */
const card = (overrides: Partial<AccountFieldsFragment>) =>
  makeAccount({ type: CREDIT, isAsset: false, subtype: { name: 'credit_card', display: 'Credit Card' }, ...overrides });

/**
 * Cash that counts comes to 1000 + 200 = 1200. Boat Fund is kept out of net worth and Old Savings
 * is closed, so each stands for a case of its own.
 */
const ACCOUNTS = [
  makeAccount({ displayName: 'Joint Checking', displayBalance: 1000 }),
  makeAccount({ displayName: 'Wallet', displayBalance: 200 }),
  makeAccount({ displayName: 'Boat Fund', includeInNetWorth: false, includeBalanceInNetWorth: false }),
  makeAccount({ displayName: 'Old Savings', displayBalance: 0, deactivatedAt: '2026-01-31' }),
  card({ displayName: 'Travel Card', displayBalance: 250, limit: 1000 }),
  card({ displayName: 'Store Card', displayBalance: 0, connectionStatus: { connectionStatusCode: 'login' } }),
];

/**
 * Looked up by account id, and an account without an entry starts at 0. Boat Fund's 5000 is there
 * to spoil the sum if it were ever counted.
 */
const START_BALANCES: Partial<Record<string, number>> = { 'Joint Checking': 800, 'Boat Fund': 5000 };

/**
 * The chart rises by 300 here, which differs from the 400 expected for cash, so the two can't be
 * mistaken for each other.
 */
const history = answer(Common_GetAggregateSnapshotsDocument, {
  aggregateSnapshots: [
    { date: '2026-03-01', balance: 650 },
    { date: '2026-03-02', balance: 950 },
  ],
});

/**
 * Answers given by a test take the place of `history` rather than joining it; the accounts and
 * start balances are answered in either case.
 */
const renderScreen = ({ answers = [history], state }: AppOptions = {}) =>
  renderWithApp(<AccountsScreen />, {
    state: { accounts: { hasAddedAccounts: true }, ...state },
    flags: { 'feat-account-credit_limit-web_mobile': 'on' },
    answers: [
      answer(GET_ACCOUNTS, { accounts: ACCOUNTS, householdPreferences: { accountGroupOrder: [] } }),
      answer(GET_DISPLAY_BALANCE_AT_DATE_QUERY, {
        accounts: ACCOUNTS.map((account) => ({ ...account, displayBalance: START_BALANCES[account.id] ?? 0 })),
      }),
      ...answers,
    ],
  });

test("shows each group's change since the history's first day, counting only what is in net worth", async () => {
  const { requestsOf } = await renderScreen();
  // Cash is 1200 now and was 800 + 0 at the start, which makes 400.
  expect(await screen.findByText('$400.00')).toBeOnTheScreen();
  expect(screen.getByText('$1,200.00')).toBeOnTheScreen();
  // Only the last request matters: its date has to be the first day in the history.
  expect(requestsOf(GET_DISPLAY_BALANCE_AT_DATE_QUERY).at(-1)).toMatchObject({ date: '2026-03-01' });
});

test("a chosen group narrows the chart, but not the groups' start amounts", async () => {
  const { requestsOf } = await renderScreen();
  await userEvent.press(await screen.findByRole('radio', { name: 'Credit Cards' }));
  expect(requestsOf(Common_GetAggregateSnapshotsDocument).at(-1)).toMatchObject({
    filters: { accountFilters: { accountType: 'credit' } },
  });
  // The list still shows the other groups, and they need their start amounts too.
  expect(requestsOf(GET_DISPLAY_BALANCE_AT_DATE_QUERY).at(-1)?.filters?.accountType).toBeUndefined();
});

test('closed accounts are folded away, and stay revealed while their group is collapsed', async () => {
  await renderScreen();
  const reveal = await screen.findByRole('button', { name: 'Show 1 hidden account' });
  // Without this check the test would pass even if closed accounts were never folded away.
  expect(screen.queryByText('Old Savings')).toBeNull();
  await userEvent.press(reveal);

  // The first press collapses the group and the second opens it again; the closed account must
  // then be back without another press on the reveal button.
  await userEvent.press(screen.getByRole('button', { name: /^Cash/ }));
  expect(screen.queryByText('Joint Checking')).toBeNull();
  await userEvent.press(screen.getByRole('button', { name: /^Cash/ }));
  expect(screen.getByText('Old Savings')).toBeOnTheScreen();
});

test('a card shows its utilization, and a disconnected one says only that', async () => {
  await renderScreen();
  expect(await screen.findByText('Account disconnected')).toBeOnTheScreen();
  // Travel Card owes 250 of a limit of 1000, which is 25 percent.
  expect(screen.getByLabelText('Credit utilization')).toHaveAccessibilityValue({ now: 25 });
  // Store Card is the disconnected one, and must not ask for a limit as well.
  expect(screen.queryByText('Set credit limit')).toBeNull();
});

test('a failed chart leaves the list standing, and can be tried again', async () => {
  const { setAnswer } = await renderScreen({
    answers: [answer(Common_GetAggregateSnapshotsDocument, new Error('Offline'))],
  });
  expect(await screen.findByText("We couldn't load this chart.")).toBeOnTheScreen();
  expect(screen.getByText('Joint Checking')).toBeOnTheScreen();

  // From here the chart's query gets a working answer, so that the retry can succeed.
  setAnswer(history);
  await userEvent.press(screen.getByRole('button', { name: 'Try again' }));
  expect(await screen.findByText('$400.00')).toBeOnTheScreen();
});

test('privacy mode shows no amount and no share', async () => {
  await renderScreen({ state: { persistentUi: { isPrivacyMode: true } } });
  // Both waits are needed: on a screen that is still loading, the checks for absence below would
  // pass without proving anything.
  await screen.findByText('Travel Card');
  await screen.findAllByText('1 month');
  // Matches a dollar sign before a digit or a digit before a percent sign, so "$250" or "25%"
  // would fail the test while "1 month" is allowed.
  expect(screen.queryAllByText(/\$\d|\d%/)).toEqual([]);
  expect(screen.queryByLabelText('Credit utilization')).toBeNull();
});
