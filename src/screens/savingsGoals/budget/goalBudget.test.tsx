/*
 * Renders the goal and debt editors against canned server answers and checks what the user sees
 * and which inputs are sent. The feature flags choose between the editor by account and the one
 * with a single signed amount. The debt editor takes its row from the GraphQL client's cache, so
 * that row is written before it renders. Whether the screen closes tells a finished save from a
 * refused one.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { useState } from 'react';
import { answer, renderWithApp } from '@test/renderWithApp';
import { client } from '@/lib/graphQl/client';
import { SET_DEBT_PAYDOWN_BUDGET_AMOUNT_MUTATION } from '@/screens/debtPaydown/documents';
import {
  GET_SAVINGS_GOAL,
  LEGACY_GOALS_MIGRATION_QUERY,
  SAVINGS_GOAL_BUDGET_AMOUNTS_WITH_RECOMMENDATION_QUERY,
  SET_SAVINGS_GOAL_BUDGET_AMOUNT_MUTATION,
} from '../shared/documents';
import {
  DebtPaydownMonthlyBudgetAmountsFieldsFragmentDoc,
  Mobile_GetBudgetSettingsDocument,
} from '@common/generated/graphql';
import { mockAccount } from '@common/mocks/factories';
import { DebtPaydownAmountInputModal } from './DebtPaydownAmountInputModal';
import { EditGoalBudgetScreen } from './EditGoalBudgetScreen';

/**
 * A fixed month, so the labels and the month in the requests can be written out in the
 * expectations.
 */
const MARCH = DateTime.local(2026, 3, 1);
/**
 * Boxes start unticked with this answer, so a true in a request must come from a press.
 */
const keepsToMonth = answer(Mobile_GetBudgetSettingsDocument, { budgetApplyToFutureMonthsDefault: false });

// The mocked server refuses an input that names an account and accepts the one without, so a
// single save has both outcomes.
test('a goal is planned by account, and what the server refuses is told and stays', async () => {
  const { close, requestsOf } = await renderWithApp(
    <EditGoalBudgetScreen goalId="boat" initialAmount={70} date={MARCH} />,
    {
      flags: { 'feat-goals-v3-web_mobile': 'on', 'feat-savings-goals-growth-rates': 'on' },
      answers: [
        keepsToMonth,
        answer(LEGACY_GOALS_MIGRATION_QUERY, { legacyGoalsMigrationData: [], migratedToSavingsGoals: true }),
        answer(GET_SAVINGS_GOAL, { savingsGoal: { id: 'boat' } }),
        answer(SAVINGS_GOAL_BUDGET_AMOUNTS_WITH_RECOMMENDATION_QUERY, {
          savingsGoal: {
            id: 'boat',
            monthlyBudgetAmounts: [
              {
                id: 'boat-march',
                month: '2026-03-01',
                plannedAmount: 20,
                accountBreakdown: [{ account: { id: 'pot', displayName: 'Pot' }, plannedAmount: 50 }],
              },
            ],
          },
          goalRecommendedMonthlyContributions: [],
        }),
        answer(SET_SAVINGS_GOAL_BUDGET_AMOUNT_MUTATION, ({ input }) => ({
          setSavingsGoalBudgetAmount: { errors: input.accountId ? { message: 'No' } : null },
        })),
      ],
    },
  );
  // The 50 from Pot plus the month's own 20, which belongs to no account.
  expect(await screen.findByText('$70')).toBeOnTheScreen();
  await fireEvent.changeText(screen.getByLabelText('Monthly amount, Pot'), '$80.00');
  // 80 + 20. The total follows the typing before anything is saved.
  expect(screen.getByText('$100')).toBeOnTheScreen();
  // The second box belongs to the row without an account; Pot's comes first and stays unticked.
  await userEvent.press(screen.getAllByRole('checkbox', { name: 'Apply to April 2026 and all later months' })[1]!);
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));

  // Both rows are sent for different reasons: Pot because its amount was entered, the other
  // because its box was ticked, with its 20 unchanged.
  await waitFor(() =>
    expect(requestsOf(SET_SAVINGS_GOAL_BUDGET_AMOUNT_MUTATION)).toMatchObject([
      { input: { accountId: 'pot', amount: 80, applyToFuture: false, month: '2026-03-01' } },
      { input: { accountId: null, amount: 20, applyToFuture: true } },
    ]),
  );
  // One refusal is enough to keep the editor open, even though the other row was accepted.
  expect(close).not.toHaveBeenCalled();
});

// The household prefers later months to be included, so an unticked box here must come from the
// amounts themselves.
test('what is planned for a goal in this month alone leaves the later ones as they are', async () => {
  // For the current month the box has a shorter label, without the name of a month.
  const date = DateTime.now().startOf('month');
  // Pot gets 50 in either month, so just the part without an account differs between them.
  const toMonth = (id: string, plannedAmount: number) => ({
    id,
    plannedAmount,
    accountBreakdown: [{ account: { id: 'pot', displayName: 'Pot' }, plannedAmount: 50 }],
  });
  await renderWithApp(<EditGoalBudgetScreen goalId="boat" initialAmount={70} date={date} />, {
    flags: { 'feat-goals-v3-web_mobile': 'on', 'feat-savings-goals-growth-rates': 'on' },
    answers: [
      answer(Mobile_GetBudgetSettingsDocument, { budgetApplyToFutureMonthsDefault: true }),
      answer(LEGACY_GOALS_MIGRATION_QUERY, { legacyGoalsMigrationData: [], migratedToSavingsGoals: true }),
      answer(GET_SAVINGS_GOAL, { savingsGoal: { id: 'boat' } }),
      answer(SAVINGS_GOAL_BUDGET_AMOUNTS_WITH_RECOMMENDATION_QUERY, {
        savingsGoal: { id: 'boat', monthlyBudgetAmounts: [toMonth('now', 20), toMonth('next', 60)] },
        goalRecommendedMonthlyContributions: [],
      }),
    ],
  });
  // Pot has 50 now and next month, so it follows the preference. The other goes from 20 to 60, and
  // carrying 20 forward by default would overwrite that 60.
  const [pot, general] = await screen.findAllByRole('checkbox', { name: 'Apply to all future months' });
  expect(pot).toBeChecked();
  expect(general).not.toBeChecked();
});

// With the growth rates flag off, the editor with the Add and Remove switch is shown.
test('where accounts don’t grow, an amount can also be taken out of the goal', async () => {
  const { close, requestsOf } = await renderWithApp(
    <EditGoalBudgetScreen goalId="boat" initialAmount={-50} date={MARCH} />,
    {
      flags: { 'feat-goals-v3-web_mobile': 'on', 'feat-savings-goals-growth-rates': 'off' },
      answers: [
        keepsToMonth,
        answer(LEGACY_GOALS_MIGRATION_QUERY, { legacyGoalsMigrationData: [], migratedToSavingsGoals: true }),
        answer(GET_SAVINGS_GOAL, { savingsGoal: { id: 'boat' } }),
        answer(SET_SAVINGS_GOAL_BUDGET_AMOUNT_MUTATION, { setSavingsGoalBudgetAmount: { errors: null } }),
      ],
    },
  );
  // The stored -50 appears as a size of 50 behind a minus prefix.
  expect(await screen.findByDisplayValue('-$50')).toBeOnTheScreen();
  // Switching there and back must leave the amount alone and end on Remove again.
  await userEvent.press(screen.getByRole('radio', { name: 'Add' }));
  await userEvent.press(screen.getByRole('radio', { name: 'Remove' }));
  // The text includes the prefix, as the field shows it. The form has to read it as 70, because
  // the sign is applied on saving; a -70 here would be turned into 70.
  await fireEvent.changeText(screen.getByLabelText('Amount'), '-$70');
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(close).toHaveBeenCalled());
  expect(requestsOf(SET_SAVINGS_GOAL_BUDGET_AMOUNT_MUTATION)).toMatchObject([{ input: { amount: -70 } }]);
});

/**
 * Puts the row into the client's cache under the id that the modal is given. No answer for loading
 * it is set up in the test.
 */
const writeBudgetRow = () =>
  client.writeFragment({
    fragment: DebtPaydownMonthlyBudgetAmountsFieldsFragmentDoc,
    fragmentName: 'DebtPaydownMonthlyBudgetAmountsFields',
    data: {
      __typename: 'DebtPaydownMonthlyBudgetAmounts',
      id: 'row',
      account: mockAccount({ id: 'card', displayName: 'Summit Card' }),
      monthlyAmounts: [],
    },
  });

/** The budget has loaded the row that it opens the editor for. */
function OpenedFromBudget() {
  // The initializer runs during the first render, before the child renders, so the row is in the
  // cache when the modal looks for it. Later renders don't write it again.
  useState(writeBudgetRow);
  return (
    <DebtPaydownAmountInputModal id="row" amounts={{ actual: 40, available: 60 }} initialAmount={100} date={MARCH} />
  );
}

// The box isn't touched, so applyToFuture: false in the request comes from the household's
// preference.
test("a debt's month is planned for as long as the household prefers", async () => {
  const { close, requestsOf } = await renderWithApp(<OpenedFromBudget />, {
    answers: [
      keepsToMonth,
      answer(SET_DEBT_PAYDOWN_BUDGET_AMOUNT_MUTATION, { setDebtPaydownBudgetAmount: { success: true, errors: null } }),
    ],
  });
  expect(await screen.findByText('$40 paid down · $60 remaining')).toBeOnTheScreen();
  await fireEvent.changeText(screen.getByLabelText('Amount'), '250');
  // What remains follows the new plan: 250 less the 40 already paid.
  expect(screen.getByText('$40 paid down · $210 remaining')).toBeOnTheScreen();
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(close).toHaveBeenCalled());
  // Compares the whole input, so an additional field would fail the test too.
  expect(requestsOf(SET_DEBT_PAYDOWN_BUDGET_AMOUNT_MUTATION)).toEqual([
    { input: { accountId: 'card', amount: 250, applyToFuture: false, month: '2026-03-01' } },
  ]);
});
