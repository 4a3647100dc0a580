/*
 * Shows the check animation at size 120, with a decorator that pads it and centres it
 * horizontally.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { CheckAnimation } from './CheckAnimation';

const meta = {
  component: CheckAnimation,
  decorators: [
    (Story) => (
      <View className="items-center p-default">
        <Story />
      </View>
    ),
  ],
  parameters: { visualDiff: false },
  args: { size: 120 },
} satisfies Meta<typeof CheckAnimation>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
