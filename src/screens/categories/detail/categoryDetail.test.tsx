import { screen, userEvent } from '@testing-library/react-native';
import {
  Mobile_CategoryDetailQueryDocument as CATEGORY_DETAIL,
  Mobile_CategoryGroupDetailContainerQueryDocument as GROUP_DETAIL,
  Mobile_CategoryGroupDetailChartQueryDocument as CHART,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { CategoryDetailContainer } from './CategoryDetailContainer';
import { CategoryGroupDetailContainer } from './CategoryGroupDetailContainer';

const chart = answer(CHART, { summary: [], byYear: [], byMonth: [], byQuarter: [] });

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
  setAnswer(answer(CATEGORY_DETAIL, { category: garden }));
  await userEvent.press(retry);

  expect(await screen.findByText('$25 from earlier months')).toBeOnTheScreen();
  expect(screen.getByText(/^\$85/)).toBeOnTheScreen();
  await userEvent.press(screen.getByRole('button', { name: 'Reset rollover' }));
  expect(opened).toMatchObject([{ routeName: 'ResetRolloverScreen', props: { categoryId: 'garden' } }]);
});

test.each([
  ['This category is left out of the budget.', { ...garden, excludeFromBudget: true }],
  ['Home is budgeted as a whole.', { ...garden, group: { name: 'Home', groupLevelBudgetingEnabled: true } }],
  ['Nothing found', null],
])('a category without a budget of its own says: %s', async (reason, category) => {
  await renderWithApp(<CategoryDetailContainer categoryId="garden" />, {
    answers: [chart, answer(CATEGORY_DETAIL, { category })],
  });
  expect(await screen.findByText(reason)).toBeOnTheScreen();
});

test.each([true, false])('a group resets its rollover only when it is budgeted as a whole (%s)', async (isWhole) => {
  const { budgetAmountsForMonth } = garden;
  const categoryGroup = { id: 'home', name: 'Home', groupLevelBudgetingEnabled: isWhole, budgetAmountsForMonth };
  const { opened } = await renderWithApp(<CategoryGroupDetailContainer categoryGroupId="home" />, {
    answers: [chart, answer(GROUP_DETAIL, { categoryGroup })],
  });
  await screen.findByText('$25 from earlier months');
  const reset = screen.queryByRole('button', { name: 'Reset rollover' });
  if (reset) await userEvent.press(reset);
  const resets = isWhole ? [{ routeName: 'ResetRolloverScreen', props: { categoryGroupId: 'home' } }] : [];
  expect(opened).toMatchObject(resets);
});
