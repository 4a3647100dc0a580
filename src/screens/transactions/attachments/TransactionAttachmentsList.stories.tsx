/*
 * Shows the list of a transaction's attachments in the catalogue, once with files and once with
 * none.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { mockTransactionAttachment } from '@common/mocks/factories';
import { TransactionAttachmentsList } from './TransactionAttachmentsList';

/**
 * One of each kind, because a press opens a picture in the viewer but a PDF through its link.
 */
const attachments = [
  mockTransactionAttachment({ id: 'att-1', filename: 'receipt.jpg', extension: 'jpg' }),
  mockTransactionAttachment({ id: 'att-2', filename: 'invoice.pdf', extension: 'pdf' }),
].map((value) => ({ value, remove: fn() }));

const meta = {
  component: TransactionAttachmentsList,
  decorators: [inColumn()],
  args: { attachments, showImagePicker: fn(), afterDelete: fn(), useUploadButton: true },
} satisfies Meta<typeof TransactionAttachmentsList>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The other arguments still apply, so the row that adds a file is all that remains.
 */
export const Empty: Story = { args: { attachments: [] } };
