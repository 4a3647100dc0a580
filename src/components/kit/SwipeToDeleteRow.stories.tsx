/*
 * Shows a row that can be swiped to delete, with a link row as its content. Deletion and the
 * link's press have separate mock handlers, so the two can be told apart. A second story sets the
 * icon.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { fn } from 'storybook/test';
import { SegwayLink } from './SegwayLink';
import { SwipeToDeleteRow } from './SwipeToDeleteRow';

const meta = {
  component: SwipeToDeleteRow,
  decorators: [
    (Story) => (
      <View className="bg-background-page py-default">
        <Story />
      </View>
    ),
  ],
  args: { onDelete: fn(), children: <SegwayLink title="Swipe me to the left" showDivider={false} onPress={fn()} /> },
} satisfies Meta<typeof SwipeToDeleteRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const WithIcon: Story = { args: { icon: 'trash-2' } };
