/*
 * Shows the how-to screen in a modal context, with an intent that asks for a new account.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { AppleCardHowToScreenRoute } from './routes';

const meta = {
  component: AppleCardHowToScreenRoute,
  decorators: [withModalContext],
  args: { intent: { createAccount: true } },
} satisfies Meta<typeof AppleCardHowToScreenRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
