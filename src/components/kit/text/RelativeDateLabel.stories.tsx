/*
 * Shows the label in the catalogue with a prefix, in its default form and in the short one.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { RelativeDateLabel } from './RelativeDateLabel';

const meta = {
  component: RelativeDateLabel,
  decorators: [inView('p-default')],
  args: { date: '2025-12-24T09:00:00Z', prefix: 'Updated' },
} satisfies Meta<typeof RelativeDateLabel>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * Date and prefix stay the same, so only `short` differs.
 */
export const Short: Story = { args: { short: true } };
