/*
 * Shows the magic link page in the component catalogue. The store is seeded with an example
 * address, because the page's text names the user's email.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { seedStore } from '@/catalogue/seedStore';
import { getUserEmail } from '@/state/user/selectors';
import { updateUser } from '@/state/user/slice';
import { GetMagicLinkModal } from './GetMagicLinkModal';

const meta = {
  component: GetMagicLinkModal,
  parameters: { layout: 'fullscreen' },
  beforeEach: seedStore(getUserEmail, (email) => updateUser({ email }), 'alex@example.com'),
} satisfies Meta<typeof GetMagicLinkModal>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
