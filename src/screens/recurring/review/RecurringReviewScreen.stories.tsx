/*
 * Shows the review screen in three states, each with its own answer to the streams query: both
 * sample streams, the bill alone, and none. The history queries get the same answers in each
 * story.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import {
  Common_GetRecurringStreamsDocument,
  Common_GetReviewedAccountLastStatementsDocument,
  Common_GetReviewedMerchantLastTransactionsDocument,
} from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { RecurringReviewScreen } from './RecurringReviewScreen';
import { PENDING_STREAMS } from './review.fixtures';

/**
 * The dates serve as ids too, so they have to differ from one another. The total of 24 below is
 * meant to exceed these three rows, since the card's subtitle shows the total and not the number
 * of rows.
 */
const history = ['2025-12-04', '2025-11-04', '2025-10-04'].map((date) => ({
  id: date,
  date,
  amount: -64,
  isRecurring: true,
  category: { id: 'fitness', name: 'Fitness', icon: '💪' },
}));

const mocks = [
  mockAnswer(Common_GetReviewedMerchantLastTransactionsDocument, {
    allTransactions: { totalCount: 24, results: history },
  }),
  mockAnswer(Common_GetReviewedAccountLastStatementsDocument, {
    creditReportLiabilityStatements: [{ id: 's1', dueDate: '2025-12-23', billAmount: 658.6 }],
  }),
];

const withStreams = (recurringTransactionStreams: typeof PENDING_STREAMS) =>
  withMocks([mockAnswer(Common_GetRecurringStreamsDocument, { recurringTransactionStreams }), ...mocks]);

const meta = {
  component: RecurringReviewScreen,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta<typeof RecurringReviewScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Merchant: Story = { decorators: [withStreams(PENDING_STREAMS)] };
/**
 * Leaves out the gym, so the bill is the first card.
 */
export const SyncedBill: Story = { decorators: [withStreams(PENDING_STREAMS.slice(1))] };
/**
 * With no decision made, the screen shows its 'all caught up' words instead of a count of reviewed
 * items.
 */
export const NothingToReview: Story = { decorators: [withStreams([])] };
