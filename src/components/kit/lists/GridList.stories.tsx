/*
 * Shows five square cells in two columns, so the third row holds a single cell that keeps its
 * column's width. The wrapper has `flex-1` because the grid fills its parent and needs a height
 * from it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { inView } from '@/catalogue/specimens';
import { Text } from '../text/Text';
import { GridList } from './GridList';

const meta = {
  component: GridList,
  decorators: [inView('bg-background-page flex-1 pt-xl')],
  parameters: { layout: 'fullscreen' },
  args: {
    numColumns: 2,
    data: ['Home', 'Car', 'Travel', 'Wedding', 'Education'],
    // `item` is `unknown` here, as `typeof GridList` leaves the type parameter open, hence
    // `String`.
    renderItem: ({ item }) => (
      <View className="aspect-square items-center justify-center rounded-lg bg-background-primary">
        <Text>{String(item)}</Text>
      </View>
    ),
  },
} satisfies Meta<typeof GridList>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
