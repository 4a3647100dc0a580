/*
 * Renders the debt paydown page, its calculator, account switches and confirmation modal against
 * canned GraphQL answers, then checks what is read, pressed, sent and stored. The page's own tests
 * go through renderTab, which answers its two queries from DEBTS and PLAN unless a test hands in
 * others; the remaining tests render their screen directly. Requests are checked with requestsOf,
 * and screens that a press opens with opened.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { UPDATE_ACCOUNT } from '@/screens/accounts/shared/documents';
import { LEGACY_GOALS_MIGRATION_QUERY } from '@/screens/savingsGoals/shared/documents';
import { getSavingsCalculatorState } from '@/state/persistentUi/selectors';
import { getStore } from '@/state/storeRef';
import { DebtPaydownMethod } from '@common/generated/graphql';
import { EditPayDownAccountsScreen } from './accounts/EditPayDownAccountsScreen';
import { DebtPaydownSaveProjectionConfirmationModal } from './apply/DebtPaydownSaveProjectionConfirmationModal';
import { SavingsCalculatorScreen } from './calculator/SavingsCalculatorScreen';
import { DebtPaydown } from './DebtPaydown';
import { makeDebtAccountProjection } from './debtPaydown.fixtures';
import { DEBT_PAYDOWN_ACCOUNTS_QUERY, DEBT_PAYDOWN_QUERY } from './documents';

/**
 * The id doubles as the display name, so a test can find a debt by its text. Changes are spread
 * last and win over the defaults, which describe a debt with all its terms filled in.
 */
const makeDebt = (id: string, changes: object = {}) => ({
  id,
  displayName: id,
  displayBalance: 1200,
  apr: 20,
  plannedPayment: 100,
  excludeFromDebtPaydown: false,
  type: { name: 'credit', display: 'Credit Card' },
  subtype: { name: 'credit_card', display: 'Credit Card' },
  ...changes,
});
/**
 * One included and one excluded debt, so that the list has both a plain row and a drawer.
 */
const DEBTS = [makeDebt('Summit'), makeDebt('Harbor', { excludeFromDebtPaydown: true })];

/**
 * The sums agree: 1200 + 180 = 1380 as planned, and 1200 + 150 = 1350 with the adjustments. The
 * adjusted date is two months before the planned one, which is where "2 months earlier" comes
 * from.
 */
const PLAN = {
  currentDebtPrincipal: 1200,
  projectedInterest: 180,
  projectedTotal: 1380,
  debtFreeDate: '2028-03-01',
  adjustedProjectedInterest: 150,
  adjustedProjectedTotal: 1350,
  adjustedDebtFreeDate: '2028-01-01',
  debtAccountProjections: [
    makeDebtAccountProjection({
      id: 'Summit',
      displayName: 'Summit',
      principal: 1200,
      rate: 0.2,
      payment: 100,
      months: 12,
    }),
  ],
  maxDebtPaydownChartWithoutAdditionalPayments: [],
};

/**
 * Options are spread after the answers, so an `answers` among them would replace both. The limit
 * of 30 is what the page words as "30 years".
 */
const renderTab = (debtAccounts: object[] = DEBTS, options?: AppOptions, debtPaydownPlan: object = PLAN) =>
  renderWithApp(<DebtPaydown />, {
    answers: [
      answer(DEBT_PAYDOWN_QUERY, { debtAccounts, debtPaydownPlan, debtProjectionForecastLimit: 30 }),
      answer(LEGACY_GOALS_MIGRATION_QUERY, {
        debtAccounts,
        legacyGoalsMigrationData: [],
        migratedToSavingsGoals: true,
      }),
    ],
    ...options,
  });

test('shows the plan that the calculator asks for, and opens a debt for editing', async () => {
  const savingsCalculatorState = { debtPaydownMethod: DebtPaydownMethod.SNOWBALL, additionalMonthlyPayment: 50 };
  // The calculator's settings are seeded in the store, because the page reads them from there and
  // takes no props for them.
  const { opened, requestsOf } = await renderTab(DEBTS, { state: { persistentUi: { savingsCalculatorState } } });
  expect(await screen.findByText('Jan 2028')).toBeOnTheScreen();
  expect(screen.getByText('2 months earlier')).toBeOnTheScreen();
  expect(screen.getByText(/utilizing the/)).toHaveTextContent(
    'Additional monthly payment of $50.00 applied, utilizing the Snowball Method',
  );
  // Compares the whole list of requests, so a second fetch of the plan would fail here as much as
  // a changed input would.
  expect(requestsOf(DEBT_PAYDOWN_QUERY)).toEqual([{ input: savingsCalculatorState }]);

  // The closed drawer doesn't render its children, so Harbor can't be found until the drawer's row
  // is pressed.
  expect(screen.queryByText('Harbor')).toBeNull();
  await userEvent.press(screen.getByRole('button', { name: 'Show 1 excluded account' }));
  await userEvent.press(screen.getByRole('button', { name: /Harbor/ }));
  await waitFor(() => expect(opened).toMatchObject([{ routeName: 'EditAccount', props: { accountId: 'Harbor' } }]));
});

test('a debt that never ends has no interest, total or date, and is named', async () => {
  const [card] = PLAN.debtAccountProjections;
  // A copy of the Summit projection under another id, without an end date. The spread keeps its
  // principal and payments.
  const loan = { ...card, account: { ...card?.account, id: 'Loan', displayName: 'Loan' }, debtFreeDate: null };
  await renderTab(DEBTS, undefined, {
    ...PLAN,
    ...{ debtFreeDate: null, adjustedDebtFreeDate: null },
    debtAccountProjections: [card, loan],
  });
  // PLAN still brings interest of 180 and a total of 1380 here. Just the dates are null, yet all
  // three figures must read as a dash.
  expect(await screen.findAllByText('-')).toHaveLength(3);
  expect(screen.getAllByText(/^At this pace, paying off Loan takes longer than 30 years/)).not.toHaveLength(0);
});

test('names the loans whose rate nobody has entered, and no interest of $0.00', async () => {
  // Both rate fields are empty while the planned payment of 100 stays from makeDebt, so the label
  // asks for the rate alone.
  const loan = { apr: null, interestRate: null, type: { name: 'loan', display: 'Loan' } };
  const [known] = PLAN.debtAccountProjections;
  await renderTab([makeDebt('Honda', loan)], undefined, {
    ...PLAN,
    ...{ projectedInterest: null, projectedTotal: null, adjustedProjectedInterest: null, adjustedProjectedTotal: null },
    debtAccountProjections: [{ ...known, projectedInterest: null, projectedTotal: null }],
  });
  expect(await screen.findByText('Missing from your plan')).toBeOnTheScreen();
  // The row is in the card of missing debts and again in the list below, so more than one match is
  // fine.
  expect(screen.getAllByRole('button', { name: /Honda.*Set up interest rate/ })).not.toHaveLength(0);
  expect(screen.getByText('Jan 2028')).toBeOnTheScreen();
  // In the summary twice, and above and in the charts.
  await waitFor(() => expect(screen.getAllByText('-')).toHaveLength(4));
  // An unknown amount must not be formatted as if it were zero.
  expect(screen.queryByText('$0.00')).toBeNull();
});

test('a card that is paid in full misses nothing, whatever its bank says', async () => {
  const [known] = PLAN.debtAccountProjections;
  // Still owes 1200 and has no APR, so it would be a candidate for the missing card. The
  // projection with the same id, marked as paid in full, takes it out.
  const card = makeDebt('Summit', { apr: null, plannedPayment: null, minimumPayment: 0 });
  await renderTab([card], undefined, {
    ...PLAN,
    debtAccountProjections: [{ ...known, isPaidInFull: true }],
  });
  // Waiting for this text first proves that the page has loaded; otherwise the absence checked
  // next would mean nothing.
  expect(await screen.findByText('Paid in full each month')).toBeOnTheScreen();
  expect(screen.queryByText('Missing from your plan')).toBeNull();
});

test('leads to the debts whose payments nobody has entered', async () => {
  const [known] = PLAN.debtAccountProjections;
  const { opened } = await renderTab(
    [makeDebt('By hand', { apr: null, plannedPayment: null, minimumPayment: null })],
    {},
    {
      ...PLAN,
      ...{ debtFreeDate: null, adjustedDebtFreeDate: null },
      debtAccountProjections: [{ ...known, debtFreeDate: null, debtPaydownChart: [] }],
    },
  );
  expect(await screen.findByText(/^Set up your monthly payments/)).toBeOnTheScreen();
  // The dates are null, as for the debt that never ends, but here the chart is empty too. The page
  // must then ask for payments and not blame the forecast limit.
  expect(screen.queryByText(/takes longer/)).toBeNull();
  await userEvent.press(screen.getAllByRole('button', { name: /Set up APR & monthly payment/ })[0]!);
  await waitFor(() => expect(opened).toMatchObject([{ routeName: 'EditAccount', props: { accountId: 'By hand' } }]));
});

test('hides every amount in privacy mode', async () => {
  await renderTab(DEBTS, { state: { persistentUi: { isPrivacyMode: true } } });
  expect(await screen.findByText('**/**')).toBeOnTheScreen();
  // The same plan reads "2 months earlier" outside privacy mode, so the unit is masked along with
  // the number.
  expect(screen.getByText('* years earlier')).toBeOnTheScreen();
  // Looks for a dollar sign followed by a digit, which a masked amount doesn't match.
  expect(screen.queryAllByText(/\$\d/)).toEqual([]);
});

test('invites a household without debts to add one', async () => {
  await renderTab([]);
  expect(await screen.findByText('No debts to pay down')).toBeOnTheScreen();
});

test('the calculator keeps extra payments only with a method that uses them', async () => {
  const calculate = async (method: string) => {
    const { close } = await renderWithApp(<SavingsCalculatorScreen />);
    // The payment is typed under Snowball before the method under test is chosen, so the result
    // shows whether the amount outlives the switch.
    await userEvent.press(screen.getByRole('radio', { name: /Snowball/ }));
    await fireEvent.changeText(screen.getByLabelText('Monthly payment'), '75');
    await userEvent.press(screen.getByRole('radio', { name: new RegExp(method) }));
    await userEvent.press(screen.getByRole('button', { name: 'Calculate' }));
    // The store is read after the screen has asked to close, since the settings may not be there
    // before.
    await waitFor(() => expect(close).toHaveBeenCalled());
    const state = getSavingsCalculatorState(getStore().getState());
    // Without this the second run would find the controls of two calculators.
    await screen.unmount();
    return state;
  };
  expect(await calculate('Avalanche')).toEqual({
    debtPaydownMethod: DebtPaydownMethod.AVALANCHE,
    additionalMonthlyPayment: 75,
    additionalOneTimePayment: 0,
  });
  // The 75 typed under Snowball is dropped, and no zero is left in its place.
  expect(await calculate('Planned')).toEqual({ debtPaydownMethod: DebtPaydownMethod.PLANNED });
});

test('the confirmation names the accounts that are ticked, and the others', async () => {
  const onConfirm = jest.fn();
  const accounts = ['Summit', 'Harbor', 'Car'].map((id) => ({ id, displayName: id }));
  await renderWithApp(<DebtPaydownSaveProjectionConfirmationModal accounts={accounts} onConfirm={onConfirm} />);
  // All three start ticked. Summit goes off, Harbor goes off, then Summit comes back on and joins
  // the end, which gives Car before Summit in the expected list.
  for (const name of ['Summit', 'Harbor', 'Summit']) await userEvent.press(screen.getByRole('checkbox', { name }));
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(onConfirm).toHaveBeenCalledWith(['Car', 'Summit'], ['Harbor']);
});

test('a switch that could not be saved goes back', async () => {
  // The update is answered with an error inside its payload, so the request itself succeeds and
  // the screen has to look into the answer.
  const { requestsOf } = await renderWithApp(<EditPayDownAccountsScreen />, {
    answers: [
      answer(DEBT_PAYDOWN_ACCOUNTS_QUERY, { debtAccounts: DEBTS }),
      answer(UPDATE_ACCOUNT, { updateAccount: { account: null, errors: { message: 'No such account' } } }),
    ],
  });
  const toggle = await screen.findByRole('switch', { name: 'Summit' });
  // On means included, the reverse of the stored field: switching off sends excludeFromDebtPaydown
  // as true.
  expect(toggle).toBeChecked();
  await userEvent.press(toggle);
  await waitFor(() =>
    expect(requestsOf(UPDATE_ACCOUNT)).toEqual([{ input: { id: 'Summit', excludeFromDebtPaydown: true } }]),
  );
  // Finds the switch again and waits, because it goes back once the refusal has been handled.
  await waitFor(() => expect(screen.getByRole('switch', { name: 'Summit' })).toBeChecked());
});
