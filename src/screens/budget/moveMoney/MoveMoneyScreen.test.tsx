/*
 * Checks how the move money screen words an overrun for an expense and for an income category.
 */
import { screen } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { CATEGORIES_QUERY } from '@/screens/categories/shared/documents';
import { CategoryGroupType } from '@common/generated/graphql';
import { makePlan } from '@common/lib/budget/plan.fixtures';
import { answer, renderWithApp } from '@test/renderWithApp';
import { BUDGET_DATA_QUERY } from '../documents';
import { MoveMoneyScreen } from './MoveMoneyScreen';

// Both cases plan 100 and reach 150. The expense shows 100 - 150 = -50, while the income shows 0.
test.each([
  [CategoryGroupType.EXPENSE, '-$50 remaining'],
  [CategoryGroupType.INCOME, '$0 remaining'],
])('what is left of an %s reads as in the budget', async (groupType, remaining) => {
  // The name matches the id given to the screen and to the categories answer.
  const categories = [{ name: 'First', planned: 100, actual: 150 }];
  await renderWithApp(
    <MoveMoneyScreen id="First" isGroup={false} groupType={groupType} date={DateTime.now().startOf('month')} />,
    {
      answers: [
        answer(BUDGET_DATA_QUERY, makePlan([{ name: 'Group', type: groupType, categories }])),
        answer(CATEGORIES_QUERY, { categories: [{ id: 'First', name: 'First' }] }),
      ],
    },
  );
  // findByText waits, since the text depends on the answers to the queries.
  expect(await screen.findByText(remaining)).toBeOnTheScreen();
});
