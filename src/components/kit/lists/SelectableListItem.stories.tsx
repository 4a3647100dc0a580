/*
 * Catalogue stories for the single-choice row, alone and in a list. The shared args make the lone
 * row first and last, so it is rounded all round.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { SelectableListItem } from './SelectableListItem';

const meta = {
  component: SelectableListItem,
  decorators: [inView('bg-background-page p-default')],
  args: { title: 'Joint checking', isFirst: true, isLast: true, onPress: fn() },
} satisfies Meta<typeof SelectableListItem>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const List: Story = {
  // Only `onPress` is passed on, so that each row states its own place in the list and just one is
  // selected.
  render: ({ onPress }) => (
    <>
      <SelectableListItem isFirst isSelected title="Joint checking" subtitle="$4,210.55" onPress={onPress} />
      <SelectableListItem title="Savings" onPress={onPress} />
      <SelectableListItem isLast disabled title="Closed account" onPress={onPress} />
    </>
  ),
};
