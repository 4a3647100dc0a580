/*
 * Shows the split banner in the catalogue, fed with sample data that is shaped by the banner's own
 * fragment.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { Mobile_OriginalTransactionFieldsFragmentDoc } from '@common/generated/graphql';
import { answerDocument } from '@common/mocks/answerDocument';
import { SplitTransactionBanner } from './SplitTransactionBanner';

/**
 * The amount is negative, as spending is, while the banner takes its absolute value and so speaks
 * of a total of 84.32.
 */
const originalTransaction = answerDocument(Mobile_OriginalTransactionFieldsFragmentDoc, {
  id: 'txn-original-1',
  date: '2026-02-15',
  amount: -84.32,
  merchant: { id: 'merchant-1', name: 'Costco Wholesale' },
});

const meta = {
  component: SplitTransactionBanner,
  decorators: [inColumn()],
  args: { originalTransaction, onClickOpenSplits: fn() },
} satisfies Meta<typeof SplitTransactionBanner>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
