/*
 * Shows the entry of the code for a sample address, mounted through its route. It mocks no answers
 * and sets unansweredRequests instead.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { ChangeEmailVerificationScreenRoute } from '../routes';

const meta = {
  component: ChangeEmailVerificationScreenRoute,
  parameters: { layout: 'fullscreen', unansweredRequests: true },
  decorators: [withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = { args: { newEmail: 'ada@example.com' } };
