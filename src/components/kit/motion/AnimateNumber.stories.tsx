/*
 * Shows the animated number as currency, with a button that changes its value.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { formatCurrency } from '@common/lib/money';
import { inView } from '@/catalogue/specimens';
import { AnimateNumber } from './AnimateNumber';
import { TextButton } from '../buttons/TextButton';

const meta = {
  component: AnimateNumber,
  decorators: [inView('p-default')],
  args: { value: 1250, size: 'jumbo', formatter: (value) => formatCurrency(value) },
} satisfies Meta<typeof AnimateNumber>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {
  // The state lives in the story, so each press adds to the sum, from 1250 to 1750 and on to 2250,
  // and sets off a new count.
  render: function Counting(args) {
    const [added, setAdded] = useState(0);
    return (
      <>
        <AnimateNumber {...args} value={args.value + added} />
        <TextButton onPress={() => setAdded(added + 500)}>Add $500</TextButton>
      </>
    );
  },
};
