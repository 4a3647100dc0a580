/*
 * Shows the button as a word, as an icon with a count, and disabled. A story's args go over the
 * shared ones, so `Title` turns blue while the others keep `content.primary`.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { fn } from 'storybook/test';
import { NavButton } from './NavButton';

const meta = {
  component: NavButton,
  args: { color: 'content.primary', onPress: fn() },
  decorators: [
    (Story) => (
      <View className="items-start p-default">
        <Story />
      </View>
    ),
  ],
} satisfies Meta<typeof NavButton>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Title: Story = { args: { title: 'Done', color: 'blue9' } };
export const WithBadge: Story = { args: { icon: 'filter', badgeCount: 3 } };
export const Disabled: Story = { args: { title: 'Save', disabled: true } };
