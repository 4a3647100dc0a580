/*
 * Shows the picker inside its labelled field and on its own. The interactive stories go through
 * two demo components that hold the chosen value in state, since the picker itself is controlled.
 * The gallery uses fixed values instead, to show each state side by side.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { inColumn, Panel, TEXT_CONTROL, TOGGLE } from '@/catalogue/specimens';
import { QelPicker } from './QelPicker';
import { QelPickerField } from './QelPickerField';

type Args = { disabled: boolean; inline: boolean; placeholder: string };

/**
 * The value is the label in lower case, "Monthly" becoming `monthly`, so fixed values below must
 * be written that way.
 */
const options = ['Daily', 'Weekly', 'Monthly', 'Yearly'].map((label) => ({ value: label.toLowerCase(), label }));

/**
 * The state starts empty, which matches no option, so nothing is selected at first.
 */
function PickerFieldDemo(props: Args) {
  const [value, setValue] = useState('');
  return <QelPickerField label="Frequency" options={options} value={value} onValueChange={setValue} {...props} />;
}

/**
 * Leaves out `inline`, so that control does nothing in the Bare story.
 */
function PickerBareDemo({ disabled, placeholder }: Args) {
  const [value, setValue] = useState('');
  return (
    <Panel>
      <QelPicker
        options={options}
        value={value}
        onValueChange={setValue}
        disabled={disabled}
        placeholder={placeholder}
      />
    </Panel>
  );
}

const meta: Meta<Args> = {
  decorators: [inColumn('bg-background-page')],
  args: { disabled: false, inline: false, placeholder: 'Choose a frequency…' },
  argTypes: { disabled: TOGGLE, inline: TOGGLE, placeholder: TEXT_CONTROL },
  render: (args) => <PickerFieldDemo {...args} />,
};
export default meta;

type Story = StoryObj<Args>;

export const Default: Story = {};

export const Disabled: Story = { args: { disabled: true } };

export const Inline: Story = { args: { inline: true } };

export const Bare: Story = { render: (args) => <PickerBareDemo {...args} /> };

export const Gallery: Story = {
  // No `onValueChange` is passed, so a choice made here is not kept and each sample stays in its
  // state.
  render: () => (
    <>
      <QelPickerField label="Empty (placeholder)" options={options} value="" placeholder="Choose a frequency…" />
      <QelPickerField label="Selected" options={options} value="monthly" />
      <QelPickerField label="Disabled" options={options} value="weekly" disabled />
      <QelPickerField label="Invalid" options={options} value="" placeholder="Choose…" error="Pick a frequency." />
      <QelPickerField label="Inline" options={options} value="monthly" placeholder="Choose…" inline />
      <Panel>
        <QelPicker options={options} value="" placeholder="Choose a frequency…" />
        <QelPicker options={options} value="monthly" />
        <QelPicker options={options} value="weekly" disabled />
      </Panel>
    </>
  ),
};
