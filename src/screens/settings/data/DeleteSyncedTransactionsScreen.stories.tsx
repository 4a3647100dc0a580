/*
 * Shows the screen for deleting transactions with a mocked oldest date. No count is mocked, as
 * that query is skipped until a date is chosen.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { DeleteSyncedTransactionsScreenRoute } from '../routes';
import { GET_OLDEST_DELETABLE_TRANSACTION_DATE } from './documents';

const meta = {
  component: DeleteSyncedTransactionsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [
    withMocks([mockAnswer(GET_OLDEST_DELETABLE_TRANSACTION_DATE, { oldestDeletableTransactionDate: '2021-01-01' })]),
    withModalContext,
  ],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
