/*
 * Shows the deletion sheet for a category that is still in use. The mocks answer the three queries
 * behind it: the category list, the counts of what uses the category, and the budget that would
 * take over its money. The id in `args` is that of the mocked category.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { CATEGORIES_QUERY } from '../shared/documents';
import { Mobile_GetBudgetTakeoverDocument, Mobile_GetCategoryDeletionInfoDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { SAMPLE_CATEGORIES } from '../list/categories.fixtures';
import { CategoryDeleteModalScreenRoute } from '../routes';

const category = { id: 'garden', name: 'Garden', icon: '🌻', isSystemCategory: false };
/**
 * With 12 transactions and 1 rule, the sheet asks for a successor and keeps its button disabled
 * until one is chosen. In the takeover, 74 reads as "more", and an ending amount of 0 adds no
 * further sentence.
 */
const mocks = [
  mockAnswer(CATEGORIES_QUERY, SAMPLE_CATEGORIES),
  mockAnswer(Mobile_GetCategoryDeletionInfoDocument, {
    categoryDeletionInfo: { category, transactionsCount: 12, rulesCount: 1 },
  }),
  mockAnswer(Mobile_GetBudgetTakeoverDocument, {
    categoryDeletionInfo: { budgetTakeover: { name: 'Home Improvement', amount: 74, endingAmount: 0 } },
  }),
];

const meta = {
  component: CategoryDeleteModalScreenRoute,
  args: { categoryId: 'garden' },
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof CategoryDeleteModalScreenRoute>;
export default meta;

export const InUse: StoryObj<typeof meta> = {};
