/*
 * Shows the link button on a card in the catalogue, with a mock function that records its presses.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { onCard } from '@/catalogue/onCard';
import { LinkButton } from './LinkButton';

const meta = {
  component: LinkButton,
  decorators: [onCard],
  args: { children: 'Already a member? Sign in', onPress: fn() },
} satisfies Meta<typeof LinkButton>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
