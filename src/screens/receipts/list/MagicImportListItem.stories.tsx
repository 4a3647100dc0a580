/*
 * Shows the receipt row in the catalogue in several sync states, each story passing a fixture
 * receipt through the `retailSync` prop.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { RetailSyncStatus } from '@common/generated/graphql';
import { buildReceipt } from '../receipts.fixtures';
import { MagicImportListItem } from './MagicImportListItem';

const meta = {
  component: MagicImportListItem,
  decorators: [inView('bg-background-page p-default')],
} satisfies Meta<typeof MagicImportListItem>;
export default meta;
type Story = StoryObj<typeof meta>;

/**
 * The first argument of `buildReceipt` changes the order and the second the receipt around it, so
 * the status goes second.
 */
const inState = (status: RetailSyncStatus): Story => ({ args: { retailSync: buildReceipt({}, { status }) } });

export const Completed = inState(RetailSyncStatus.COMPLETED);
export const InProgress = inState(RetailSyncStatus.IN_PROGRESS);
/**
 * With `orders` empty, the row has no merchant name and falls back to its generic title.
 */
export const Failed: Story = {
  args: { retailSync: buildReceipt({}, { status: RetailSyncStatus.FAILED, orders: [] }) },
};
export const Unmatched = inState(RetailSyncStatus.PENDING_MATCHES);
/**
 * Goods of 7 + 4 and tax of 1.5 make 12.5, so a total of 72.5 doesn't add up and the row warns
 * about it.
 */
export const TotalInDoubt: Story = { args: { retailSync: buildReceipt({ grandTotal: 72.5 }) } };
