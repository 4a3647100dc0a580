/*
 * Shows the segmented control in the catalogue, in both variants, with options given as data and
 * as children. The stories draw it through `Interactive`, which holds the chosen value, so that a
 * press moves the highlight.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { TOGGLE, Specimen, inColumn, selectOf } from '@/catalogue/specimens';
import { QelMinusCircleIcon, QelPlusCircleIcon } from './QelIcon';
import { QelSegmentedControl, type QelSegmentedControlProps } from './QelSegmentedControl';

type Args = QelSegmentedControlProps<string>;

const VARIANTS = ['pill', 'track'] as const;
const ITEMS = [
  { value: 'totals', label: 'Totals' },
  { value: 'percent', label: 'Percent' },
];

/**
 * The given value only seeds the state, so changing it later doesn't move the choice. The state's
 * own props come after the spread and win over any passed in.
 */
function Interactive({ value: initial = 'totals', ...props }: Args) {
  const [value, setValue] = useState(initial);
  return <QelSegmentedControl {...props} value={value} onValueChange={setValue} />;
}

const meta: Meta<Args> = {
  component: QelSegmentedControl,
  decorators: [inColumn()],
  args: { variant: 'pill', items: ITEMS },
  argTypes: { variant: selectOf(VARIANTS), fitContent: TOGGLE },
  render: (args) => <Interactive {...args} />,
};
export default meta;

type Story = StoryObj<Args>;

export const Default: Story = {};

export const Track: Story = { args: { variant: 'track' } };

/**
 * Needs a starting value of its own: the default, `totals`, matches neither option here, so
 * nothing would be checked and no highlight drawn.
 */
export const WithIcons: Story = {
  render: (args) => (
    <Interactive
      {...args}
      value="debit"
      items={[
        { value: 'debit', label: 'Debit', icon: <QelMinusCircleIcon size="sm" /> },
        { value: 'credit', label: 'Credit', icon: <QelPlusCircleIcon size="sm" /> },
      ]}
    />
  ),
};

/**
 * Leaves the story's args out and writes the options as children, which is also the way to give
 * one a longer label than its value.
 */
export const Composed: Story = {
  render: () => (
    <Interactive value="cashFlow">
      <QelSegmentedControl.Item value="cashFlow">Cash Flow</QelSegmentedControl.Item>
      <QelSegmentedControl.Item value="spending">Spending</QelSegmentedControl.Item>
      <QelSegmentedControl.Item value="income" disabled>
        Income
      </QelSegmentedControl.Item>
    </Interactive>
  ),
};

/**
 * Each variant sits in its own `Interactive`, so a choice in one leaves the other alone.
 */
export const Gallery: Story = {
  render: () => (
    <>
      {VARIANTS.map((variant) => (
        <Specimen key={variant} caption={variant}>
          <Interactive variant={variant} items={ITEMS} />
        </Specimen>
      ))}
    </>
  ),
};
