/*
 * Drives the modal as a user would: type or take over an amount, press Save, then look at the
 * requests that were sent. The answers are fixed in renderModal, and each test changes only the
 * props or the household's preference. Together the tests cover which mutation is chosen, whether
 * later months follow, and how the average is worked out.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { answer, renderWithApp } from '@test/renderWithApp';
import { CategoryGroupType, GetAggregatesGraphDocument, GetKnownMonthsDocument } from '@common/generated/graphql';
import { UPDATE_BUDGET_ITEM, UPDATE_FLEX_BUDGET } from '../documents';
import { GET_BUDGET_SETTINGS_QUERY } from '../settings/documents';
import { BudgetAmountInputModal, type BudgetAmountInputModalProps } from './BudgetAmountInputModal';

const BUDGET: BudgetAmountInputModalProps = {
  categoryId: 'food',
  categoryName: 'Food',
  isGroup: false,
  groupType: CategoryGroupType.EXPENSE,
  initialAmount: 100,
  amounts: { budgeted: 100, actual: 40, available: 60 },
  date: DateTime.local(2024, 3, 1),
};

/**
 * One row of the aggregates answer. Spending is negative here.
 */
const month = (id: string, day: string, sum: number) => ({
  groupBy: { month: day, category: { id } },
  summary: { sum },
});

/**
 * The rows are out of order and mix two categories on purpose. The toys row of -30 makes December
 * the first month with any money, so food's 0 for November is dropped while its 0 for December
 * stays in the history.
 */
const renderModal = (props?: Partial<BudgetAmountInputModalProps>, budgetApplyToFutureMonthsDefault = false) =>
  renderWithApp(<BudgetAmountInputModal {...BUDGET} {...props} />, {
    answers: [
      answer(GET_BUDGET_SETTINGS_QUERY, { budgetApplyToFutureMonthsDefault }),
      answer(GetAggregatesGraphDocument, {
        aggregates: [
          month('food', '2024-02-01', -120),
          month('toys', '2024-01-01', -900),
          month('food', '2024-01-01', -121),
          month('food', '2023-12-01', 0),
          month('toys', '2023-12-01', -30),
          month('food', '2023-11-01', 0),
          month('toys', '2023-11-01', 0),
        ],
      }),
      answer(GetKnownMonthsDocument, { knownMonths: ['2024-01-01', '2024-02-01'] }),
    ],
  });

test.each([
  // the budget, the mutation, its target
  [{}, UPDATE_BUDGET_ITEM, { categoryId: 'food' }],
  [{ isGroup: true }, UPDATE_BUDGET_ITEM, { categoryGroupId: 'food' }],
  [{ categoryId: 'flexible', isGroup: true }, UPDATE_FLEX_BUDGET, {}],
])('%j is planned for as long as the household prefers', async (budget, mutation, target) => {
  // onUpdate is called after the write has succeeded, so waiting for it means that the closing and
  // the request are over, too.
  const onUpdate = jest.fn();
  const { close, requestsOf } = await renderModal({ ...budget, onUpdate });
  await fireEvent.changeText(screen.getByLabelText('Amount'), '250');
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));

  await waitFor(() => expect(onUpdate).toHaveBeenCalledTimes(1));
  expect(close).toHaveBeenCalledTimes(1);
  // The array has to match in length, so this also proves that one request was sent. Further
  // fields of the input would pass.
  expect(requestsOf(mutation as typeof UPDATE_BUDGET_ITEM)).toMatchObject([
    { input: { ...target, amount: 250, startDate: '2024-03-01', applyToFuture: false } },
  ]);
});

// The household's preference is true in all three rows. The first month is over. In the second the
// next month plans 100, the same as this one, and in the third it plans 60, which counts as a plan
// of its own.
test.each([
  // the month, what the next one plans, the switch, whether the later months follow
  [DateTime.local(2024, 3, 1), 100, 'Apply to April 2024 and all later months', false],
  [DateTime.now().startOf('month'), 100, 'Apply to all future months', true],
  [DateTime.now().startOf('month'), 60, 'Apply to all future months', false],
])(
  'where changes apply to later months, those of %s do so only if it isn’t over, or planned by itself',
  async (date, nextBudgeted, title, applyToFuture) => {
    const { requestsOf } = await renderModal({ date, amounts: { ...BUDGET.amounts, nextBudgeted } }, true);
    // The switch is never touched, so the request below has to carry the state it was found in.
    expect(await screen.findByRole('switch', { name: title, checked: applyToFuture })).toBeOnTheScreen();
    await fireEvent.changeText(screen.getByLabelText('Amount'), '250');
    await userEvent.press(screen.getByRole('button', { name: 'Save' }));
    await waitFor(() => expect(requestsOf(UPDATE_BUDGET_ITEM)).toMatchObject([{ input: { applyToFuture } }]));
  },
);

test('the average of the months that are known can be taken over', async () => {
  await renderModal();
  // December isn't among the known months, so its 0 doesn't count: (120 + 121) / 2 = 120.5,
  // rounded down to 120.
  await userEvent.press(await screen.findByRole('button', { name: /Monthly average.*\$120/ }));
  expect(screen.getByLabelText('Amount')).toHaveDisplayValue('$120');
  // 60 available + 120 typed - 100 at first = 80.
  expect(screen.getByText('$40 spent · $80 remaining')).toBeOnTheScreen();
});
