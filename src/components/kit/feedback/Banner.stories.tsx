import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { inView } from '@/catalogue/specimens';
import { Banner } from './Banner';

const TYPES = ['info', 'success', 'warning', 'error', 'plain'] as const;

const meta = {
  component: Banner,
  decorators: [inView('p-default')],
  args: { type: 'info', icon: 'info', children: 'Balances update once a day. Pull down to refresh them now.' },
  argTypes: { type: { control: 'select', options: TYPES } },
} satisfies Meta<typeof Banner>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Gallery: Story = {
  render: (args) => (
    <View className="gap-sm">
      {TYPES.map((type) => (
        <Banner key={type} {...args} type={type} />
      ))}
    </View>
  ),
};
