/*
 * Shows the radio mark in both states, unchecked by default and checked with `active`, inside a
 * padded view.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { Radio } from './Radio';

const meta = {
  component: Radio,
  decorators: [inView('p-default')],
} satisfies Meta<typeof Radio>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Active: Story = { args: { active: true } };
