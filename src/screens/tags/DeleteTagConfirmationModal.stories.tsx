/*
 * Shows the question that is asked before a tag in use is deleted, with mocked callbacks and
 * inside a modal context.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { DeleteTagConfirmationModal } from './DeleteTagConfirmationModal';

/**
 * Twelve transactions bring out the plural wording.
 */
const meta = {
  component: DeleteTagConfirmationModal,
  args: { transactionCount: 12, onConfirm: fn(), onCancel: fn() },
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta<typeof DeleteTagConfirmationModal>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
