/*
 * Shows HoldingRow in Storybook in three states that share one set of arguments, each story
 * overriding what it needs.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { HoldingRow } from './HoldingRow';

const meta = {
  component: HoldingRow,
  args: {
    name: 'Orvexa Semiconductor',
    ticker: 'ORVX',
    type: 'equity',
    quantity: 42,
    totalValue: 8234.1,
    onPress: fn(),
  },
} satisfies Meta<typeof HoldingRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Value: Story = {};

export const Loss: Story = { args: { showChange: true, changeDollars: -4.9, changePercent: -2.5 } };

/**
 * The null ticker moves the name up into the title, and the manual mark has to fit beside it.
 */
export const ManualCoin: Story = {
  args: {
    name: 'A coin without a ticker and with a name too long for its line',
    ticker: null,
    type: 'cryptocurrency',
    quantity: 0.5,
    isManual: true,
  },
};
