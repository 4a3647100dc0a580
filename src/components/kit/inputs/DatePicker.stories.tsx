/*
 * Shows the date picker already open, with and without limits on the dates. The picker is opened
 * through its ref, so a small wrapper holds that ref and each story is rendered through it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useEffect, useRef } from 'react';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { QelButton } from '@/components/qel/QelButton';
import { DatePicker, type DatePickerHandle, type DatePickerProps } from './DatePicker';

/**
 * Opens the picker once after mounting, when the ref is already set, and offers a button to open
 * it again after it was closed.
 */
function Demo(props: DatePickerProps) {
  const picker = useRef<DatePickerHandle>(null);
  useEffect(() => picker.current?.open(), []);

  return (
    <>
      <QelButton onPress={() => picker.current?.open()}>Choose a date</QelButton>
      <DatePicker {...props} ref={picker} />
    </>
  );
}

const meta: Meta<typeof DatePicker> = {
  component: DatePicker,
  decorators: [inColumn()],
  parameters: { capture: 'fullScreen' },
  args: { date: '2024-01-15', onChange: fn(), onCloseModal: fn() },
  // The args go through the wrapper, since the picker rendered by itself would have nothing to
  // open it.
  render: (args) => <Demo {...args} />,
};
export default meta;

type Story = StoryObj<typeof DatePicker>;

export const Default: Story = {};

/**
 * The date from the meta, the 15th, lies between the two limits, with days outside them on both
 * sides.
 */
export const Bounded: Story = { args: { minDate: '2024-01-08', maxDate: '2024-01-24' } };
