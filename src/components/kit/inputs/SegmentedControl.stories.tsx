/*
 * Shows the control with plain texts, with icons and a badge, scrolling, and on a dark surface.
 * One stateful wrapper serves all four stories.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { inView } from '@/catalogue/specimens';
import { SegmentedControl } from './SegmentedControl';

const meta = {
  component: SegmentedControl,
  decorators: [inView('bg-background-primary p-default')],
  args: { options: ['Cash Flow', 'Spending', 'Income'] },
  render: function Stateful(args) {
    // Zero selects the first option in each story: it is the position of a plain text and also the
    // value given to "Debit". The type is unknown because values may be of other types.
    const [value, setValue] = useState<unknown>(0);
    return <SegmentedControl {...args} value={value} onChange={setValue} />;
  },
} satisfies Meta<typeof SegmentedControl>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const WithIcons: Story = {
  args: {
    options: [
      { title: 'Debit', value: 0, icon: 'minus-circle' },
      { title: 'Credit', value: 1, icon: 'plus-circle', badged: true },
    ],
  },
};

export const Scrolling: Story = {
  args: { scroll: true, options: ['1 month', '3 months', '6 months', 'This year', 'All time'] },
};

export const Dark: Story = {
  args: { dark: true },
  decorators: [inView('rounded-lg bg-content-black p-sm')],
};
