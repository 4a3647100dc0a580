/*
 * Shows the loading graphic at size 64, with a decorator that pads it and centres it horizontally.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { BrandLoading } from './BrandLoading';

const meta = {
  component: BrandLoading,
  decorators: [
    (Story) => (
      <View className="items-center p-default">
        <Story />
      </View>
    ),
  ],
  parameters: { visualDiff: false },
  args: { size: 64 },
} satisfies Meta<typeof BrandLoading>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
