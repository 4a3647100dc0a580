import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { InfoCard } from '../layout/InfoCard';
import { PaginatedScrollViewConnected } from './PaginatedScrollViewConnected';

const meta = {
  component: PaginatedScrollViewConnected,
  decorators: [inView('bg-background-page w-80 self-center py-default')],
  args: {
    handleSnapToItem: fn(),
    children: ['Performance', 'Allocation'].map((title) => (
      <InfoCard key={title} title={title} subtitle="Swipe sideways for the other page." margin="xsmall" />
    )),
  },
} satisfies Meta<typeof PaginatedScrollViewConnected>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
