/*
 * Renders both detail containers with a prepared answer for each query, and checks what the user
 * reads and can press: the budget that applies, the reason for having none, the retry and the
 * reset. An `Error` as the answer makes a query fail, and `setAnswer` replaces it for later
 * requests. `opened` holds the screens that were opened, and `requestsOf` the requests made for a
 * query. Tests share the fixtures and vary them by spreading.
 */
import { screen, userEvent } from '@testing-library/react-native';
import {
  Common_GetBusinessEntitiesDocument as BUSINESSES,
  Common_GetJointPlanningDataDocument as PLAN,
  BudgetSystem,
  Common_GetHouseholdPreferencesDocument as PREFERENCES,
  Mobile_CategoryDetailQueryDocument as CATEGORY_DETAIL,
  Mobile_CategoryGroupDetailContainerQueryDocument as GROUP_DETAIL,
  Mobile_CategoryGroupDetailChartQueryDocument as CHART,
} from '@common/generated/graphql';
import { makePlan } from '@common/lib/budget/plan.fixtures';
import { answer, renderWithApp } from '@test/renderWithApp';
import { CategoryDetailContainer } from './CategoryDetailContainer';
import { CategoryGroupDetailContainer } from './CategoryGroupDetailContainer';

/**
 * Without rows the cash flow comes to 0, which differs from the 40 that the budget counts for
 * `garden`. The test about businesses relies on that difference.
 */
const chart = answer(CHART, { summary: [], byYear: [], byMonth: [], byQuarter: [] });

/**
 * 100 planned plus 25 rolled over, less 40 spent, leaves 85.
 */
const garden = {
  id: 'garden',
  name: 'Garden',
  icon: '🌻',
  excludeFromBudget: false,
  group: { groupLevelBudgetingEnabled: false },
  rolloverPeriod: { startingBalance: 30 },
  budgetAmountsForMonth: {
    plannedAmount: 100,
    actualAmount: 40,
    remainingAmount: 85,
    previousMonthRolloverAmount: 25,
    rolloverType: 'monthly',
  },
};

test('a category that failed to load is tried again, and shows what is left of its month', async () => {
  const { setAnswer, opened } = await renderWithApp(<CategoryDetailContainer categoryId="garden" />, {
    answers: [chart, answer(CATEGORY_DETAIL, new Error('Down'))],
  });
  const retry = await screen.findByRole('button', { name: /try again|retry/i });
  // Replaced before the press, because the retry sends its request at once and would otherwise
  // meet the same error.
  setAnswer(answer(CATEGORY_DETAIL, { category: garden }));
  await userEvent.press(retry);

  expect(await screen.findByText('$25 from earlier months')).toBeOnTheScreen();
  expect(screen.getByText(/^\$85/)).toBeOnTheScreen();
  await userEvent.press(screen.getByRole('button', { name: 'Reset rollover' }));
  // `toMatchObject` passes over the `startMonth` that is handed along, so the test doesn't depend
  // on the current month.
  expect(opened).toMatchObject([{ routeName: 'ResetRolloverScreen', props: { categoryId: 'garden' } }]);
});

// The first category still has amounts of its own, so this also checks that the reason takes their
// place. The second is an answer without a category.
test.each([
  ['This category is left out of the budget.', { ...garden, excludeFromBudget: true }],
  ['Nothing found', null],
])('a category without a budget of its own says: %s', async (reason, category) => {
  await renderWithApp(<CategoryDetailContainer categoryId="garden" />, {
    answers: [chart, answer(CATEGORY_DETAIL, { category })],
  });
  expect(await screen.findByText(reason)).toBeOnTheScreen();
});

/**
 * Has spending but no plan and no rollover, which makes the container ask for the plan of the
 * month.
 */
const unplanned = {
  ...garden,
  budgetAmountsForMonth: { plannedAmount: null, actualAmount: 140, remainingAmount: null, rolloverType: null },
};
/**
 * Rent has a budget of its own, with 100 left. Garden has none, so it counts in the flexible
 * budget, or in the group's where that is budgeted as a whole. There are no ids here: the tests
 * look things up by ids spelled like these names.
 */
const HOME = {
  name: 'Home',
  categories: [
    { name: 'garden', actual: 140 },
    { name: 'rent', planned: 1000, actual: 900 },
  ],
};

// In the second case the group has 200 planned and 140 spent, which leaves 60.
test.each([
  ['has no budget of its own. It counts in this one.', 'Flexible budget', 1434, makePlan([HOME], { flexible: 2474 })],
  ['Home is budgeted as a whole.', 'Home', 60, makePlan([{ ...HOME, isWhole: true, planned: 200, actual: 140 }])],
])('a category tells of the budget that it counts against: %s', async (note, title, left, plan) => {
  const isWhole = title === 'Home';
  // The group's name is needed because the note about a whole budget starts with it.
  const category = { ...unplanned, group: { name: 'Home', groupLevelBudgetingEnabled: isWhole } };
  await renderWithApp(<CategoryDetailContainer categoryId="garden" />, {
    answers: [chart, answer(CATEGORY_DETAIL, { category }), answer(PLAN, plan)],
  });
  // Matched in part, because the flexible note starts with the category's name.
  expect(await screen.findByText(new RegExp(note))).toBeOnTheScreen();
  expect(screen.getByText(title)).toBeOnTheScreen();
  // The dollar sign is escaped, or it would mean the end of the text. `toLocaleString` adds the
  // comma, so 1434 is looked for as "$1,434".
  expect(screen.getByText(new RegExp(`^\\$${left.toLocaleString('en-US')}`))).toBeOnTheScreen();
  // Shared budgets come without a reset handler, as their rollover isn't the category's to reset.
  expect(screen.queryByRole('button', { name: 'Reset rollover' })).toBeNull();
});

test('a budget that failed to load is tried again by itself, below what the category has cost', async () => {
  const { requestsOf, setAnswer } = await renderWithApp(<CategoryDetailContainer categoryId="garden" />, {
    answers: [chart, answer(CATEGORY_DETAIL, { category: unplanned }), answer(PLAN, new Error('Down'))],
  });
  expect(await screen.findByText("We couldn't load the budget")).toBeOnTheScreen();
  const before = requestsOf(CATEGORY_DETAIL).length;
  setAnswer(answer(PLAN, makePlan([HOME], { flexible: 2474 })));
  await userEvent.press(screen.getByRole('button', { name: /try again|retry/i }));
  expect(await screen.findByText('Flexible budget')).toBeOnTheScreen();
  // An unchanged count shows that the retry asked for the plan alone, and not for the category
  // again.
  expect(requestsOf(CATEGORY_DETAIL)).toHaveLength(before);
});

// In the second case the list of businesses is empty, but no category that is left out explains
// the gap between 0 and 40 either, so businesses are named all the same.
test.each([
  ['there are some', [{ id: 'studio', name: 'Studio' }]],
  ['they have been removed since', []],
])('a budget without businesses says so, below the figure that counts them, where %s', async (_, businessEntities) => {
  await renderWithApp(<CategoryDetailContainer categoryId="garden" />, {
    answers: [
      chart,
      answer(CATEGORY_DETAIL, { category: garden }),
      answer(PREFERENCES, { householdPreferences: { excludeBusinessFromBudget: true } }),
      answer(BUSINESSES, { businessEntities }),
    ],
  });
  expect(await screen.findByText('Left out of the budget: businesses')).toBeOnTheScreen();
});

// Rent has 1000 less 900, so 100 remaining, beside what is left of the flexible budget. The 85 in
// the group's own amounts isn't expected, since the plan's budgets replace them.
test('a group tells what its categories have left, and what is left of the budget that the others share', async () => {
  const categoryGroup = {
    id: 'Home',
    name: 'Home',
    groupLevelBudgetingEnabled: false,
    budgetAmountsForMonth: garden.budgetAmountsForMonth,
  };
  await renderWithApp(<CategoryGroupDetailContainer categoryGroupId="Home" />, {
    answers: [
      chart,
      answer(GROUP_DETAIL, { categoryGroup }),
      answer(PREFERENCES, { budgetSystem: BudgetSystem.FIXED_AND_FLEX }),
      answer(PLAN, makePlan([HOME], { flexible: 2474 })),
    ],
  });
  expect(await screen.findByText('The other categories count in this one.')).toBeOnTheScreen();
  expect(screen.getByText(/^\$100 remaining/)).toBeOnTheScreen();
  expect(screen.getByText(/^\$1,434 remaining/)).toBeOnTheScreen();
});

// Both cases show the group's own amounts, so the plan needs no answer here: the group has a
// budget of its own, and this budget system isn't the flexible one.
test.each([true, false])('a group resets its rollover only when it is budgeted as a whole (%s)', async (isWhole) => {
  const { budgetAmountsForMonth } = garden;
  const categoryGroup = { id: 'home', name: 'Home', groupLevelBudgetingEnabled: isWhole, budgetAmountsForMonth };
  const { opened } = await renderWithApp(<CategoryGroupDetailContainer categoryGroupId="home" />, {
    answers: [
      chart,
      answer(GROUP_DETAIL, { categoryGroup }),
      answer(PREFERENCES, { budgetSystem: BudgetSystem.GROUPS_AND_CATEGORIES }),
    ],
  });
  await screen.findByText('$25 from earlier months');
  // `queryByRole` doesn't wait, so the rollover part has to have been found before this.
  const reset = screen.queryByRole('button', { name: 'Reset rollover' });
  // Pressing the button wherever there is one tests both cases: one that shouldn't be there would
  // open a screen, and `opened` would no longer match the empty list.
  if (reset) await userEvent.press(reset);
  const resets = isWhole ? [{ routeName: 'ResetRolloverScreen', props: { categoryGroupId: 'home' } }] : [];
  expect(opened).toMatchObject(resets);
});
