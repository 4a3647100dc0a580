/*
 * Shows money coming in and money going out, each with the default two decimals and credit
 * formatting.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { MoneyText } from './MoneyText';

const meta = {
  component: MoneyText,
  decorators: [inView('p-default')],
  args: { amount: 1234.5 },
} satisfies Meta<typeof MoneyText>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Credit: Story = {};

/**
 * Drawn without a minus sign.
 */
export const Debit: Story = { args: { amount: -20 } };
