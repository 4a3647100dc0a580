/*
 * Shows the picker already open, with a button to open it again once it has been closed. The
 * wrapper is needed because the picker opens only through its handle.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useEffect, useRef } from 'react';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { DefaultButton } from '../buttons/DefaultButton';
import { Picker, type PickerHandle, type PickerProps } from './Picker';

function Opened(props: PickerProps) {
  const picker = useRef<PickerHandle>(null);
  // Effects run after refs are attached, so the handle is there by now. The empty list keeps later
  // renders from opening the sheet again.
  useEffect(() => picker.current?.togglePicker(), []);
  return (
    <>
      <DefaultButton onPress={() => picker.current?.togglePicker()}>Choose a frequency</DefaultButton>
      <Picker {...props} ref={picker} />
    </>
  );
}

export default {
  component: Picker,
  decorators: [inColumn('items-start')],
  parameters: { capture: 'fullScreen' },
  args: {
    label: 'Frequency',
    options: ['Weekly', 'Monthly', 'Yearly'].map((label) => ({ label, value: label.toLowerCase() })),
    value: 'monthly',
    onChange: fn(),
  },
  render: (args) => <Opened {...args} />,
} satisfies Meta<PickerProps>;

export const Default: StoryObj<PickerProps> = {};
