/*
 * Shows the date field, and the bare date button without its field, in the states a form can put
 * them in. The single stories draw a demo that holds the chosen date in local state, so a pick
 * shows up at once. The gallery uses fixed values instead.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { TOGGLE, inColumn, Panel, TEXT_CONTROL } from '@/catalogue/specimens';
import { QelDate } from './QelDate';
import { QelDateField } from './QelDateField';

type Args = { disabled: boolean; inline: boolean; placeholder: string };

function DateFieldDemo(props: Args) {
  const [value, setValue] = useState('');
  return <QelDateField label="Birthday" value={value} onValueChange={setValue} {...props} />;
}

/**
 * Takes no `inline` from the args, so that toggle changes nothing in the Bare story.
 */
function DateBareDemo({ disabled, placeholder }: Args) {
  const [value, setValue] = useState('');
  return (
    <Panel>
      <QelDate value={value} onValueChange={setValue} disabled={disabled} placeholder={placeholder} />
    </Panel>
  );
}

const meta: Meta<Args> = {
  decorators: [inColumn('bg-background-page')],
  args: { disabled: false, inline: false, placeholder: 'Select a date…' },
  argTypes: { disabled: TOGGLE, inline: TOGGLE, placeholder: TEXT_CONTROL },
  render: (args) => <DateFieldDemo {...args} />,
};
export default meta;

type Story = StoryObj<Args>;

export const Default: Story = {};

export const Disabled: Story = { args: { disabled: true } };

export const Inline: Story = { args: { inline: true } };

export const Bare: Story = { render: (args) => <DateBareDemo {...args} /> };

/**
 * These rows have a fixed value and no change handler, so confirming a date in one of them leaves
 * its text as it was.
 */
export const Gallery: Story = {
  render: () => (
    <>
      <QelDateField label="Empty (placeholder)" value="" placeholder="Select a date…" />
      <QelDateField label="Selected" value="2024-01-15" />
      <QelDateField label="Disabled" value="2024-01-15" disabled />
      <QelDateField label="Invalid" value="" placeholder="Select…" error="Pick a date." />
      <QelDateField label="Inline" value="2024-01-15" inline />
      <Panel>
        <QelDate value="" placeholder="Select a date…" />
        <QelDate value="2024-01-15" />
        <QelDate value="2024-01-15" disabled />
      </Panel>
    </>
  ),
};
