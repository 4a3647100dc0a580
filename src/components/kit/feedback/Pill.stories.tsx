/*
 * Shows the pill as a mere label, as a button and in its three sizes. The meta supplies the text,
 * the icon and the frame for each of them.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { Pill } from './Pill';

const meta = {
  component: Pill,
  decorators: [inView('items-start bg-background-primary p-default')],
  args: { children: 'Groceries', icon: 'tag' },
} satisfies Meta<typeof Pill>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Pressable: Story = { args: { onPress: fn() } };

export const Sizes: Story = {
  // The args are spread first so that the explicit sizes win; the last pill falls back to the
  // component's own size and font size.
  render: (args) => (
    <View className="flex-row items-center gap-xs">
      <Pill {...args} size="xsmall" fontSize={12} />
      <Pill {...args} size="small" fontSize={14} />
      <Pill {...args} />
    </View>
  ),
};
