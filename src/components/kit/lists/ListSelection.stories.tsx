/*
 * Shows the picker with two titled sections, one option selected and one disabled. `selectedValue`
 * is a fixed argument, so pressing another option calls the mock `onSelect` and asks to go back,
 * but does not move the mark.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { ListSelection } from './ListSelection';

const meta = {
  component: ListSelection,

  decorators: [withModalContext],
  parameters: { layout: 'fullscreen' },
  args: {
    title: 'Select account',
    selectedValue: 'savings',
    onSelect: fn(),
    sections: [
      {
        title: 'Cash',
        data: [
          { value: 'checking', title: 'Joint checking', subtitle: '$4,210.55' },
          { value: 'savings', title: 'Savings', subtitle: '$18,900.00' },
        ],
      },
      { title: 'Investments', data: [{ value: 'retirement', title: 'Retirement', disabled: true }] },
    ],
  },
} satisfies Meta<typeof ListSelection>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
