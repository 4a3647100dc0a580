/*
 * Shows the dashed line in a padded box; the args give it a height of 16 through its style.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { DashedLine } from './DashedLine';

const meta = {
  component: DashedLine,
  decorators: [
    (Story) => (
      <View className="p-default">
        <Story />
      </View>
    ),
  ],
  args: { style: { height: 16 } },
} satisfies Meta<typeof DashedLine>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
