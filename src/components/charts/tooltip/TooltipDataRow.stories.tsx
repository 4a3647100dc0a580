/*
 * Shows one tooltip row in its pressable, static and highlighted states, and then several rows
 * stacked. The samples come from one array, whose first entry is the default for the single-row
 * stories.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { fn } from 'storybook/test';
import { onCard } from '@/catalogue/onCard';
import { Specimen } from '@/catalogue/specimens';
import { TooltipDataRow } from './TooltipDataRow';

/**
 * `as const` makes this a tuple, so `ROWS[0]` is known to exist. The titles double as React keys
 * below and must differ.
 */
const ROWS = [
  { title: 'Groceries', color: '#12B76A', formattedValue: '$312.40' },
  { title: 'Dining', color: '#F97066', formattedValue: '$184.10' },
  { title: 'Entertainment', color: '#6172F3', formattedValue: '$58.00' },
  { title: 'Transportation', color: '#FDB022', formattedValue: '$42.00' },
] as const;

const meta = {
  component: TooltipDataRow,
  decorators: [onCard],
  args: { ...ROWS[0], onPress: fn() },
} satisfies Meta<typeof TooltipDataRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * Clearing the handler disables the row and drops its hover style and toggle props.
 */
export const Static: Story = { args: { onPress: undefined } };

export const Highlighted: Story = {
  args: { highlighted: true },
  render: (args) => (
    <Specimen caption="Flashes once as it appears">
      <TooltipDataRow {...args} />
    </Specimen>
  ),
};

/**
 * Ignores the shared args, so these rows have no `onPress` and are static.
 */
export const Rows: Story = {
  render: () => (
    <View className="rounded-md bg-background-primary">
      {ROWS.map((row) => (
        <TooltipDataRow key={row.title} {...row} />
      ))}
    </View>
  ),
};
