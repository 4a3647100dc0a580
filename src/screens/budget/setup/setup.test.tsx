/*
 * Checks the walkthrough's progress, its choice of a method and its settings for non-monthly
 * expenses. Progress is tested as a plain function. The other tests render a component through
 * `renderWithApp` with prepared answers, act on it as a user would, and then look at the requests
 * sent, the screens opened or closed, and the store.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import {
  BudgetSystem,
  Common_GetSharedConstantsDocument,
  Mobile_GetCategoriesDocument,
  Mobile_UpdateNonMonthlyCategoryDocument,
} from '@common/generated/graphql';
import { UPDATE_BUDGET_ITEM } from '../documents';
import { GET_BUDGET_SETTINGS_QUERY, UPDATE_BUDGET_SETTINGS_MUTATION } from '../settings/documents';
import { BudgetOnboardingMethodChoice } from './BudgetOnboardingMethodChoice';
import { BudgetOnboardingNonMonthlySettingsModal } from './BudgetOnboardingNonMonthlySettingsModal';
import { RESET_BUDGET_MUTATION } from './documents';
import { BudgetOnboardingStep, getProgress } from './steps';

// The zeros are steps that the other system doesn't have: FlexIntroduction is third of eight in a
// flexible budget, so 3/8, but is absent from the category steps. Income and Success are in both
// lists.
test.each([
  // step, in a flexible budget, in a category budget
  [BudgetOnboardingStep.Income, 1 / 8, 1 / 4],
  [BudgetOnboardingStep.FlexIntroduction, 3 / 8, 0],
  [BudgetOnboardingStep.Expenses, 0, 3 / 4],
  [BudgetOnboardingStep.Success, 1, 1],
])('%s has come %d or %d of the way', (step, flex, category) => {
  expect([getProgress(step, true), getProgress(step, false)]).toEqual([flex, category]);
});

describe('the choice of a method', () => {
  const { FIXED_AND_FLEX, GROUPS_AND_CATEGORIES } = BudgetSystem;

  // The household always starts on FIXED_AND_FLEX, so 'Flex Budget' keeps the system and 'Category
  // Budget' changes it. The answer to the update repeats the system from the request, because
  // `useBudgetSettings` compares that answer with what was loaded. One group starts collapsed, so
  // that a reset of the groups can be told from no reset.
  async function choose(isExistingUser: boolean, method: string) {
    const app = await renderWithApp(<BudgetOnboardingMethodChoice isExistingUser={isExistingUser} />, {
      answers: [
        answer(GET_BUDGET_SETTINGS_QUERY, { budgetSystem: FIXED_AND_FLEX, flexExpenseRolloverPeriod: null }),
        answer(UPDATE_BUDGET_SETTINGS_MUTATION, ({ input }) => ({
          updateBudgetSettings: { budgetSystem: input.budgetSystem, budgetRolloverPeriod: null },
        })),
      ],
      state: { persistentUi: { collapsedBudgetGroups: { fixed: true } } },
    });
    // The radio is awaited because the settings load first; the button can then be looked up
    // directly.
    await userEvent.press(await screen.findByRole('radio', { name: method }));
    await userEvent.press(screen.getByRole('button', { name: 'Continue' }));
    return app;
  }

  test('another system opens every group again, and plans the expenses of who has no budget', async () => {
    const { opened, requestsOf, store } = await choose(false, 'Category Budget');
    // The checks below run just once, so the wait for the next screen has to come before them.
    await waitFor(() => expect(opened).toMatchObject([{ routeName: 'BudgetOnboardingExpenses' }]));
    expect(requestsOf(UPDATE_BUDGET_SETTINGS_MUTATION)).toMatchObject([
      { input: { budgetSystem: GROUPS_AND_CATEGORIES } },
    ]);
    // The arrays must match in length, so this also shows that a single reset was sent.
    // `toMatchObject` passes over `startDate`, which depends on the day the test runs.
    expect(requestsOf(RESET_BUDGET_MUTATION)).toMatchObject([
      { input: { filters: { categoryType: 'expense' }, overwriteExisting: false } },
    ]);
    expect(store.getState().persistentUi.collapsedBudgetGroups).toEqual({});
  });

  test('the same system changes nothing for who has a budget', async () => {
    const { opened, requestsOf, store } = await choose(true, 'Flex Budget');
    await waitFor(() => expect(opened).toMatchObject([{ props: { isExistingUser: true } }]));
    // For an existing user the recalculation returns before it sends anything, and an unchanged
    // system leaves the collapsed group as it was.
    expect(requestsOf(RESET_BUDGET_MUTATION)).toEqual([]);
    expect(store.getState().persistentUi.collapsedBudgetGroups).toEqual({ fixed: true });
  });
});

describe('the settings of a rare expense', () => {
  // One mock serves both tests of this block. A test placed before the count of calls would add to
  // it, unless mocks are cleared in between.
  const onUpdate = jest.fn();
  // The category repeats every three months and has no target yet, so the monthly budget starts
  // from the 20 passed in.
  const render = () =>
    renderWithApp(<BudgetOnboardingNonMonthlySettingsModal id="gifts" budget={20} onUpdate={onUpdate} />, {
      answers: [
        answer(Mobile_GetCategoriesDocument, {
          categories: [
            { id: 'gifts', name: 'Gifts', rolloverPeriod: { frequency: 'every_3_months', targetAmount: null } },
          ],
        }),
        answer(Common_GetSharedConstantsDocument, {
          constants: { budgetRolloverFrequencies: [{ value: 'every_3_months', label: 'Every 3 months' }] },
        }),
      ],
    });

  test('suggest what to set aside, and are saved with it', async () => {
    const { close, requestsOf } = await render();
    const target = await screen.findByLabelText('Target Amount');
    // Focus, change and blur follow one another as in a real edit.
    await fireEvent(target, 'focus');
    await fireEvent.changeText(target, '$300.00');
    await fireEvent(target, 'blur');
    // $300 spread over three months is $100 a month, which takes the place of the 20.
    await waitFor(() => expect(screen.getByLabelText('Monthly budget')).toHaveDisplayValue('$100.00'));

    await userEvent.press(screen.getByRole('button', { name: 'Save' }));
    await waitFor(() => expect(close).toHaveBeenCalled());
    expect(onUpdate).toHaveBeenCalledTimes(1);
    expect(requestsOf(Mobile_UpdateNonMonthlyCategoryDocument)).toMatchObject([
      { input: { id: 'gifts', rolloverEnabled: true, rolloverFrequency: 'every_3_months', rolloverTargetAmount: 300 } },
    ]);
    // The amount sent is the suggested 100, not the 20 that the modal was opened with.
    expect(requestsOf(UPDATE_BUDGET_ITEM)).toMatchObject([
      { input: { categoryId: 'gifts', amount: 100, applyToFuture: true } },
    ]);
  });

  test('stay open when saving fails', async () => {
    const alert = jest.spyOn(Alert, 'alert');
    const { close, setAnswer } = await render();
    // The failure is set after rendering and before the press, so the modal still loads with its
    // usual answers.
    setAnswer(answer(UPDATE_BUDGET_ITEM, new Error('Down')));
    await userEvent.press(await screen.findByRole('button', { name: 'Save' }));
    // Waiting for the alert gives the failure time to arrive. Checked earlier, the line below
    // would pass whatever happened later.
    await waitFor(() => expect(alert).toHaveBeenCalled());
    expect(close).not.toHaveBeenCalled();
  });
});
