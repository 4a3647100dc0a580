/*
 * Runs the whole budget screen against prepared answers. The main test plans a new amount, checks
 * that the totals follow before the server has replied, then has the write refused and expects the
 * old totals back. The others cover the button for unbudgeted categories, the sample for a
 * household without accounts, and the retry after a failed load.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { Text } from 'react-native';
import { showAlert } from '@/platform/alert';
import { BudgetVariability, CategoryGroupType, Mobile_GetHasAccountsDocument } from '@common/generated/graphql';
import { makePlan } from '@common/lib/budget/plan.fixtures';
import { answer, renderWithApp } from '@test/renderWithApp';
import { BUDGET_DATA_QUERY, UPDATE_BUDGET_ITEM, UPDATE_FLEX_BUDGET } from '../documents';
import { useUpdateBudgetItemMutation } from '../useUpdateBudgetItemMutation';
import { useUpdateFlexBudgetMutation } from '../useUpdateFlexBudgetMutation';
import { BudgetScreen } from './BudgetScreen';

jest.mock('@/platform/alert');
// Keeps the real module and replaces a single hook, so that components see a device set to reduced
// motion.
jest.mock('react-native-reanimated', () => ({
  __esModule: true,
  ...jest.requireActual<object>('react-native-reanimated'),
  useReducedMotion: () => true,
}));
beforeEach(() => jest.mocked(showAlert).mockClear());

/**
 * The editors must write to the month that the screen opens with, which is the current one.
 */
const month = DateTime.now().startOf('month');

/**
 * 3000 of income less 1000 for rent leaves the $2,000 that the tests expect. Garden has spending
 * but no plan. Pets has neither, which makes it the one unbudgeted category in Fixed.
 */
const GROUPS = [
  { name: 'Pay', type: CategoryGroupType.INCOME, categories: [{ name: 'Salary', planned: 3000 }] },
  {
    name: 'Home',
    categories: [
      { name: 'Rent', planned: 1000, actual: 900, variability: BudgetVariability.FIXED },
      { name: 'Garden', actual: 30 },
      { name: 'Pets', variability: BudgetVariability.FIXED },
    ],
  },
];

/** Plans new amounts, as the editor of an amount does. */
function Editors() {
  const { createBudgetItemUpdater } = useUpdateBudgetItemMutation();
  const { createFlexBudgetUpdater } = useUpdateFlexBudgetMutation();
  return (
    <>
      <Text onPress={() => void createBudgetItemUpdater({ startDate: month, categoryId: 'Rent' })({ amount: 1200 })}>
        Raise the rent
      </Text>
      <Text onPress={() => void createBudgetItemUpdater({ startDate: month, categoryId: 'Garden' })({ amount: 50 })}>
        Plan the garden
      </Text>
      <Text onPress={() => void createFlexBudgetUpdater(month)({ amount: 0 })}>Spend nothing</Text>
    </>
  );
}

/**
 * Renders the screen next to the editors and waits until the budget has loaded. Without `flexible`
 * there is no flexible budget.
 */
async function renderBudget(flexible?: number) {
  // Both writes wait for this promise, which leaves time to look at the screen before any reply.
  // It can be resolved only once, so each render has one reply to give.
  const replies = Promise.withResolvers<object>();
  const app = await renderWithApp(
    <>
      <BudgetScreen />
      <Editors />
    </>,
    {
      answers: [
        answer(Mobile_GetHasAccountsDocument, { hasAccounts: true }),
        answer(BUDGET_DATA_QUERY, makePlan(GROUPS, { flexible })),
        answer(UPDATE_BUDGET_ITEM, () => replies.promise),
        answer(UPDATE_FLEX_BUDGET, () => replies.promise),
      ],
    },
  );
  await screen.findByText('Rent');
  return { ...app, answerWrites: (reply: object) => act(() => replies.resolve(reply)) };
}

/**
 * The same amount may stand in several places, so the first match is enough. `waitFor` repeats the
 * check until all texts are there.
 */
const shows = (...texts: string[]) =>
  waitFor(() => {
    for (const text of texts) expect(screen.getAllByText(text)[0]).toBeOnTheScreen();
  });

// Rent at 1200 leaves 3000 - 1200 = 1800. A flexible budget of 300 leaves 3000 - 1000 - 300 =
// 1700, and setting it to 0 brings back 2000. Planning 50 for the garden takes it out of the 300,
// so 250 remain there and the 1700 don't change.
test.each([
  // the flexible budget, what is pressed, then a total and what is left to budget: before, and with the new amount
  [undefined, 'Raise the rent', ['$1,000 planned', '$2,000'], ['$1,200 planned', '$1,800']],
  [300, 'Spend nothing', ['$300 planned', '$1,700'], ['$2,000', '$0 planned']],
  // A flexible category only takes its share of what is planned.
  [300, 'Plan the garden', ['$300', '$1,700'], ['$50', '$250', '$1,700']],
])('with a flexible budget of %s, "%s" shows at once until it is refused', async (flexible, edit, stored, edited) => {
  const { answerWrites } = await renderBudget(flexible);
  await shows(...stored);

  await fireEvent.press(screen.getByText(edit));
  await shows(...edited);
  expect(showAlert).not.toHaveBeenCalled();

  // Null in place of the item is how a write is refused. The reply has the fields of both
  // mutations, so it serves whichever was sent.
  await answerWrites({ updateOrCreateBudgetItem: null, updateOrCreateFlexBudgetItem: null });
  await shows(...stored);
  // The first text of `edited` must therefore be one that the stored budget doesn't show anywhere.
  expect(screen.queryByText(edited[0]!)).toBeNull();
  expect(showAlert).toHaveBeenCalledTimes(1);
});

test('the button for what has no budget names its group', async () => {
  await renderBudget();
  expect(screen.queryByText('Pets')).toBeNull();
  // The name holds the count and the group, and its verb changes from Show to Collapse once the
  // categories are visible.
  await fireEvent.press(screen.getByRole('button', { name: 'Show 1 unbudgeted in Fixed' }));
  expect(await screen.findByText('Pets')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Collapse 1 unbudgeted in Fixed' })).toBeOnTheScreen();
});

test('a household without accounts sees a sample budget, and cannot edit it', async () => {
  // No budget is among the answers, as what shows here is the sample.
  await renderWithApp(<BudgetScreen />, { answers: [answer(Mobile_GetHasAccountsDocument, { hasAccounts: false })] });
  // The sample is hidden from screen readers, so it is found only with `hidden`. The query by role
  // below leaves out hidden elements, which is why it finds no button for Groceries.
  expect(await screen.findByText('Groceries', { hidden: true })).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /Groceries/ })).toBeNull();
  expect(screen.getByRole('button', { name: 'Add account' })).toBeOnTheScreen();
});

test('a budget that fails to load can be tried again', async () => {
  const { setAnswer } = await renderWithApp(<BudgetScreen />, {
    answers: [
      answer(Mobile_GetHasAccountsDocument, { hasAccounts: true }),
      answer(BUDGET_DATA_QUERY, () => new Error('Down')),
    ],
  });
  const retry = await screen.findByText('Try again');
  // The new answer must be in place before the press, or the retry would fail like the first load.
  setAnswer(answer(BUDGET_DATA_QUERY, makePlan(GROUPS)));
  await fireEvent.press(retry);
  expect(await screen.findByText('Rent')).toBeOnTheScreen();
});
