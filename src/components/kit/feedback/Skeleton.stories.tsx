/*
 * Shows the placeholder at a fixed size, with its default fill and with a tertiary one.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn } from '@/catalogue/specimens';
import { Skeleton } from './Skeleton';

const meta: Meta<typeof Skeleton> = {
  component: Skeleton,
  decorators: [inColumn('bg-background-primary')],
  args: { width: 160, height: 16 },
};
export default meta;

type Story = StoryObj<typeof Skeleton>;

export const Default: Story = {};

/**
 * Changes the fill only; the shimmer keeps its default colour.
 */
export const Tertiary: Story = { args: { backgroundColor: 'background.tertiary' } };
