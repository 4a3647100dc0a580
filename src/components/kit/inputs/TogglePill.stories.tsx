/*
 * Shows the filled and the bordered pill, each off and on. The gallery fixes `value` per pill, so
 * a press there only reports the requested state to the mock `onPress` and changes nothing on
 * screen.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { TogglePill, TogglePillBordered } from './TogglePill';

const meta = {
  component: TogglePill,
  decorators: [inView('bg-background-primary p-default')],
  args: { children: 'Save for a home', onPress: fn() },
} satisfies Meta<typeof TogglePill>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Gallery: Story = {
  render: (args) => (
    <View className="gap-sm">
      <TogglePill {...args} value={false} />
      <TogglePill {...args} value />
      <View className="flex-row gap-xs">
        <TogglePillBordered {...args} value={false} />
        <TogglePillBordered {...args} value />
      </View>
    </View>
  ),
};
