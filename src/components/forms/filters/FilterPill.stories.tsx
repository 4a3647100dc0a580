/*
 * Shows the filter pill with plain text, with a dot before it and with a long title, each aligned
 * to the start of its column.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { Dot } from '@/components/kit/feedback/Dot';
import { FilterPill } from './FilterPill';

export default {
  component: FilterPill,
  decorators: [inColumn('items-start')],
  args: { children: 'Groceries', onPress: fn() },
} satisfies Meta<typeof FilterPill>;

type Story = StoryObj<typeof FilterPill>;

export const Default: Story = {};
export const WithDot: Story = { args: { children: 'Vacation', left: <Dot size={8} color="#3f86d4" /> } };
/**
 * Longer than the 90 points the text may take, so it is cut to one line.
 */
export const LongTitle: Story = { args: { children: 'Restaurants, bars and coffee shops' } };
