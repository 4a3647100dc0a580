/*
 * Catalogue entries that show EducationModal full screen, inside withModalContext. The default
 * story takes its text from the shared args, while the other two render real contents from the
 * contents module.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { MANAGE_SYNCED_BILLS_EDUCATION, SET_UP_BILL_SYNC_EDUCATION } from './contents';
import { EducationModal } from './EducationModal';

const meta = {
  component: EducationModal,
  args: {
    title: 'Recurring',
    headerTitle: 'Stay on top of recurring expenses',
    description: [
      'Quorvan automatically detects recurring transactions like subscriptions and bills.',
      'Review them here so nothing slips through the cracks before payday.',
    ],
    callToAction: ['Tap any item to see its history and upcoming charge dates.'],
  },
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta<typeof EducationModal>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * Its own render leaves the shared args out. Spread on top of them, this content would show under
 * the title "Recurring", since it sets no title itself.
 */
export const SetUpBillSync: Story = { render: () => <EducationModal {...SET_UP_BILL_SYNC_EDUCATION} /> };
export const ManageSyncedBills: Story = { render: () => <EducationModal {...MANAGE_SYNCED_BILLS_EDUCATION} /> };
