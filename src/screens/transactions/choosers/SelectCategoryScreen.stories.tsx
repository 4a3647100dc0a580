/*
 * Shows the category chooser in the component catalogue with prepared answers in place of a
 * server. The decorators supply those answers and a modal context around the screen.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { COFFEE, GROCERIES, SAMPLE_GROUPS } from '@/screens/categories/shared/categories.fixtures';
import { GET_CATEGORY_GROUPS_WITH_CATEGORIES } from '@/screens/categories/shared/documents';
import { GetCanRequestReviewDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_RECOMMENDED_CATEGORIES, GET_TRANSACTION_SUMMARY, SelectCategoryScreen } from './SelectCategoryScreen';

/**
 * The recommended category differs from the transaction's present one, so the two can be told
 * apart in the story.
 */
const mocks = [
  mockAnswer(GET_TRANSACTION_SUMMARY, {
    getTransaction: { merchant: { name: 'Little Wren Coffee' }, category: GROCERIES },
  }),
  mockAnswer(GET_RECOMMENDED_CATEGORIES, { recommendedCategories: [{ occurrences: 14, category: COFFEE }] }),
  mockAnswer(GET_CATEGORY_GROUPS_WITH_CATEGORIES, { categoryGroups: SAMPLE_GROUPS }),
  mockAnswer(GetCanRequestReviewDocument, { me: { canRequestAppStoreReview: false } }),
];

const meta = {
  component: SelectCategoryScreen,
  args: { transactionId: 'txn-test' },
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof SelectCategoryScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * Needs no arguments of its own, because `meta` already gives the required `transactionId`.
 */
export const Default: Story = {};
