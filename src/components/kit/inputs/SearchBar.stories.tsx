/*
 * Shows the search field empty, filled, with an element at its right and on a dark surface.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { Icon } from '../media/Icon';
import { SearchBar } from './SearchBar';

const meta = {
  component: SearchBar,
  decorators: [inView('p-default')],
  args: { theme: 'light', onClear: fn() },
  // The field shows only the text it is given, so this wrapper keeps it. `args.value` is just the
  // starting text; typing replaces it.
  render: function Stateful(args) {
    const [value, setValue] = useState(args.value);
    return <SearchBar {...args} value={value} onChangeText={setValue} />;
  },
} satisfies Meta<typeof SearchBar>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const WithText: Story = { args: { value: 'Coffee' } };

/**
 * No text is set here, since the clear button would take the element's place.
 */
export const WithRightElement: Story = { args: { rightContainer: <Icon name="calendar" color="content.secondary" /> } };

export const OnColor: Story = {
  args: { theme: 'dark' },
  decorators: [inView('rounded-lg bg-content-black p-sm')],
};
