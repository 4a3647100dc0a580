/*
 * Shows a category row in the catalogue in the states that change its look: with and without an
 * icon, overspent, and without a budget. The stories override only the args that differ from
 * `meta`, and `List` stacks them for comparison.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { Category } from './Category';

const meta = {
  component: Category,
  args: { name: 'Groceries', icon: '🛒', amount: 320, amountLabel: 'remaining', onPress: fn() },
  decorators: [inColumn('')],
} satisfies Meta<typeof Category>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const NoIcon: Story = { args: { name: 'Uncategorized', icon: undefined, amount: 0 } };
export const NegativeAmount: Story = { args: { name: 'Dining Out', icon: '🍽️', amount: -150 } };
/**
 * With `null` no figure is drawn and the label stands alone, whereas the 0 of `NoIcon` is drawn as
 * an amount.
 */
export const NoAmount: Story = {
  args: { name: 'Entertainment', icon: '🎬', amount: null, amountLabel: 'No budget', isMuted: true },
};
export const List: Story = {
  render: (args) => (
    <>
      <Category {...args} />
      <Category {...args} {...NegativeAmount.args} />
      <Category {...args} {...NoIcon.args} />
      <Category {...args} {...NoAmount.args} />
    </>
  ),
};
