/*
 * Shows an amount in the catalogue in its default form, as a rounded gain, as a loss and as a
 * missing value, with toggles for both flags.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, TOGGLE } from '@/catalogue/specimens';
import { Currency } from './Currency';

export default {
  component: Currency,
  decorators: [inColumn()],
  args: { value: 1234.56 },
  argTypes: { round: TOGGLE, showPlusSignForPositiveValues: TOGGLE },
} satisfies Meta<typeof Currency>;

type Story = StoryObj<typeof Currency>;

export const Default: Story = {};
export const RoundedGain: Story = { args: { round: true, showPlusSignForPositiveValues: true } };
export const Negative: Story = { args: { value: -84.32 } };
/**
 * Null is drawn as a dash, before any rounding or formatting.
 */
export const Missing: Story = { args: { value: null } };
