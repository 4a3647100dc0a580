/*
 * Shows the list of trusted senders in the catalogue, once with added senders and once without,
 * its queries answered by senderAnswers.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { senderAnswers } from './settings.fixtures';
import { TrustedReceiptSenderList } from './TrustedReceiptSenderList';

const meta = {
  component: TrustedReceiptSenderList,
  decorators: [inColumn('bg-background-page')],
  // Where mails go is asked over REST.
  parameters: { unansweredRequests: true },
} satisfies Meta<typeof TrustedReceiptSenderList>;
export default meta;
type Story = StoryObj<typeof meta>;

/**
 * The pending address also brings up the field for its code and the button to send it again.
 */
export const Default: Story = {
  decorators: [
    withMocks(
      senderAnswers([
        { id: 'sender-verified', email: 'receipts@example.com', isVerified: true },
        { id: 'sender-pending', email: 'ada@example.org', isVerified: false },
      ]),
    ),
  ],
};
/**
 * One row remains, as the fixture's household member is listed read-only.
 */
export const HouseholdEmailOnly: Story = { decorators: [withMocks(senderAnswers([]))] };
