/*
 * Stories for a chooser's row: alone, with controls for its variant and flags, and as part of a
 * whole list under a header and a band. The args in `meta` feed both stories, so a change there
 * also changes the first row of the list.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { selectOf, TOGGLE } from '@/catalogue/specimens';
import { withModalContext } from '@/catalogue/withModalContext';
import { ListBand } from '@/components/kit/lists/ListBand';
import { Icon } from '@/components/kit/media/Icon';
import { ChooserHeader } from './ChooserHeader';
import { ChooserRow } from './ChooserRow';

const meta = {
  component: ChooserRow,
  args: { title: 'Groceries', icon: '🍏', transactionCount: 14, onPress: fn() },
  argTypes: { variant: selectOf(['default', 'current', 'action']), isSaving: TOGGLE, disabled: TOGGLE },
} satisfies Meta<typeof ChooserRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const InAChooser: Story = {
  decorators: [withModalContext],
  // `onPress` is taken out of the args so that all four rows can share one spy. The other args
  // reach the first row only, where `variant="current"` comes after the spread and so beats a
  // variant set in the controls.
  render: ({ onPress, ...args }) => (
    <>
      <ChooserHeader title="Change category" subject="Little Wren Coffee" />
      <ListBand title="Food & Dining" />
      <ChooserRow {...args} variant="current" onPress={onPress} />
      <ChooserRow title="Coffee Shops" icon="☕" isSaving onPress={onPress} />
      <ChooserRow title="Restaurants" icon="🍜" disabled onPress={onPress} />
      <ChooserRow
        title="New category"
        variant="action"
        icon={<Icon name="plus" color="content.link" />}
        onPress={onPress}
      />
    </>
  ),
};
