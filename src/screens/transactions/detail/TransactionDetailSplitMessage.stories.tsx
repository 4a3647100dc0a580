/*
 * Shows the list of split parts in the catalogue with two sample parts, which differ in what their
 * rows have to mark.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { answerDocument } from '@common/mocks/answerDocument';
import { SPLIT_MESSAGE_FIELDS, TransactionDetailSplitMessage } from './TransactionDetailSplitMessage';

/**
 * The second part is hidden from reports and has a note, the first is neither. Both get -42.16 and
 * no tags, so together they make -84.32.
 */
const splits = [
  { id: 'split-1', merchant: { name: 'Groceries' }, category: { icon: '🛒' }, hideFromReports: false, notes: null },
  {
    id: 'split-2',
    merchant: { name: 'Household' },
    category: { icon: '🏠' },
    hideFromReports: true,
    notes: 'Split for shared expenses',
  },
].map((split) => answerDocument(SPLIT_MESSAGE_FIELDS, { ...split, amount: -42.16, tags: [] }));

const meta = {
  component: TransactionDetailSplitMessage,
  args: { splits, onPressTransaction: fn() },
} satisfies Meta<typeof TransactionDetailSplitMessage>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
