import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { Radio } from './Radio';

const meta = {
  component: Radio,
  decorators: [
    (Story) => (
      <View className="p-default">
        <Story />
      </View>
    ),
  ],
} satisfies Meta<typeof Radio>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Active: Story = { args: { active: true } };
