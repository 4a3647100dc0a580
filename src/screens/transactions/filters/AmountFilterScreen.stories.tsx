/*
 * Shows the amount filter screen empty, with an amount condition, and with a direction.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { AmountFilter } from '@common/lib/transactionFilters/amountFilter';
import { AmountFilterScreen } from './AmountFilterScreen';

/**
 * The setter is a spy, so applying records a call without changing the args. The screen copies its
 * values into state when it mounts.
 */
const meta = {
  component: AmountFilterScreen,
  parameters: { layout: 'fullscreen' },
  args: { values: {}, setValues: fn() },
} satisfies Meta<typeof AmountFilterScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const WithAmountFilter: Story = {
  args: { values: { amounts: { filter: AmountFilter.GreaterThan, value: 50 } } },
};
export const WithDebitsOnly: Story = { args: { values: { debitsOnly: true } } };
