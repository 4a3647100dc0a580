/*
 * Shows the move money modal for an expense category, with the budget and the category list
 * answered by mocks.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { DateTime } from 'luxon';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { CATEGORIES_QUERY } from '@/screens/categories/shared/documents';
import { CategoryGroupType } from '@common/generated/graphql';
import { makePlan } from '@common/lib/budget/plan.fixtures';
import { mockAnswer } from '@common/mocks/answerDocument';
import { BUDGET_DATA_QUERY } from '../documents';
import { MoveMoneyScreenRoute } from '../routes';

/**
 * Groceries is overspent by 65 (400 - 465), while Restaurants has 160 left (250 - 90).
 */
const categories = [
  { name: 'Groceries', planned: 400, actual: 465 },
  { name: 'Restaurants', planned: 250, actual: 90 },
];

/**
 * Both answers build on the same list. The second one uses each name as the id too, which is why
 * the story's id is 'Groceries'.
 */
const mocks = [
  mockAnswer(BUDGET_DATA_QUERY, makePlan([{ name: 'Food', categories }])),
  mockAnswer(CATEGORIES_QUERY, { categories: categories.map(({ name }) => ({ id: name, name })) }),
];

const meta = {
  component: MoveMoneyScreenRoute,
  args: {
    id: 'Groceries',
    isGroup: false,
    groupType: CategoryGroupType.EXPENSE,
    date: DateTime.now().startOf('month'),
  },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof MoveMoneyScreenRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
