import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { ReviewActionButton } from './ReviewActionButton';

const meta = {
  component: ReviewActionButton,
  args: { title: 'Review transactions', subtitle: '12 need your attention', icon: 'check-circle', onPress: fn() },
  decorators: [inColumn()],
} satisfies Meta<typeof ReviewActionButton>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const LongCopy: Story = {
  args: {
    title: 'Review uncategorized transactions before continuing',
    subtitle: 'You have 47 transactions that need to be categorized this month',
  },
};
export const DifferentIcon: Story = {
  args: { title: 'Set up rules', subtitle: 'Automate your categorization', icon: 'zap' },
};
