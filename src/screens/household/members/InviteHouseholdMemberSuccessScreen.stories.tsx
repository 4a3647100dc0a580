/*
 * Shows the confirmation of a sent invitation in the catalogue through its route, with a sample
 * address as its one argument.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { InviteHouseholdMemberSuccessScreenRoute } from '../routes';

const meta = {
  component: InviteHouseholdMemberSuccessScreenRoute,
  decorators: [withModalContext],
  args: { invitedEmail: 'kim@example.com' },
  // It asks the server whether mails wait there.
  parameters: { unansweredRequests: true },
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
