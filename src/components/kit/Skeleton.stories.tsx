/*
 * Shows a placeholder bar of 160 by 16 on the primary background, in its default colour and in the
 * tertiary one.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { padded } from '@/catalogue/examples';
import { Skeleton } from './Skeleton';

const meta: Meta<typeof Skeleton> = {
  component: Skeleton,
  decorators: [padded('bg-background-primary')],
  args: { width: 160, height: 16 },
};
export default meta;

type Story = StoryObj<typeof Skeleton>;

export const Default: Story = {};

export const Tertiary: Story = { args: { backgroundColor: 'background.tertiary' } };
