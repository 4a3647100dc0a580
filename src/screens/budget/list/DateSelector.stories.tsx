/*
 * Shows the month strip at this month, three months ahead, and 24 months back, which is the first
 * tile it offers. A small wrapper holds the date, so a press moves the choice.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { DateTime } from 'luxon';
import { useState } from 'react';
import { inView } from '@/catalogue/specimens';
import { DateSelector } from './DateSelector';

/**
 * monthsAhead counts only on the first render; afterwards the state keeps the date.
 */
function StatefulDateSelector({ monthsAhead }: { monthsAhead: number }) {
  const [date, setDate] = useState<DateTime>(() => DateTime.now().startOf('month').plus({ months: monthsAhead }));
  return <DateSelector date={date} onChange={setDate} />;
}

const meta = {
  component: StatefulDateSelector,
  decorators: [inView('bg-background-primary py-default')],
  args: { monthsAhead: 0 },
} satisfies Meta<typeof StatefulDateSelector>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const AnotherMonth: Story = { args: { monthsAhead: 3 } };
export const FirstMonth: Story = { args: { monthsAhead: -24 } };
