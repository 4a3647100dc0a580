/*
 * Shows the amount modal in the catalogue with mocked answers, one story with six months of
 * spending and one without any. The months are counted back from today, so they stay inside the
 * period that the history hook asks for.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { DateTime } from 'luxon';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { CategoryGroupType, GetAggregatesGraphDocument, GetKnownMonthsDocument } from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import { mockAnswer } from '@common/mocks/answerDocument';
import { BudgetAmountInputModalRoute } from '../routes';
import { GET_BUDGET_SETTINGS_QUERY } from '../settings/documents';

const thisMonth = DateTime.now().startOf('month');
const SPENT = [412.2, 380, 455.75, 298, 510.4, 365];

/**
 * Oldest first: index 0 lies six months back and index 5 is last month.
 */
const months = SPENT.map((_, index) => toISODate(thisMonth.minus({ months: SPENT.length - index })));

/**
 * Sums go in negative, as spending does, and the hook turns them round. All six months are known,
 * so the average reads 403, from 2421.35 / 6 rounded down.
 */
const mocks = [
  mockAnswer(GET_BUDGET_SETTINGS_QUERY),
  mockAnswer(GetAggregatesGraphDocument, {
    aggregates: SPENT.map((sum, index) => ({
      groupBy: { month: months[index], category: { id: 'groceries' } },
      summary: { sum: -sum },
    })),
  }),
  mockAnswer(GetKnownMonthsDocument, { knownMonths: months }),
];

const meta = {
  component: BudgetAmountInputModalRoute,
  args: {
    categoryId: 'groceries',
    categoryName: 'Groceries',
    isGroup: false,
    groupType: CategoryGroupType.EXPENSE,
    initialAmount: 400,
    amounts: { budgeted: 400, actual: 320, available: 80 },
    date: thisMonth,
  },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof BudgetAmountInputModalRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
/**
 * The mocked rows belong to groceries alone, so hobbies finds none and gets the text in place of
 * the chart, and no average.
 */
export const WithoutHistory: StoryObj<typeof meta> = {
  args: { categoryId: 'hobbies', categoryName: 'Hobbies', initialAmount: 0, amounts: {} },
};
