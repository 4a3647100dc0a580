/*
 * Shows the colour picker with a small harness that keeps the selection, since the picker itself
 * has no state.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { View } from 'react-native';
import { MilestoneColorPicker } from './MilestoneColorPicker';
import { MILESTONE_COLORS, type MilestoneColorId } from './milestoneLook';

function ColorPickerHarness(props: { selected: MilestoneColorId }) {
  // The arg gives the starting colour; from then on presses decide.
  const [selected, setSelected] = useState(props.selected);
  return (
    <View className="p-gutter">
      <MilestoneColorPicker selected={selected} onSelect={setSelected} />
    </View>
  );
}

/**
 * The control's choices are read from MILESTONE_COLORS, so a new colour turns up here by itself.
 */
const meta = {
  component: ColorPickerHarness,
  args: { selected: 'orange' },
  argTypes: { selected: { control: 'select', options: MILESTONE_COLORS.map(({ id }) => id) } },
} satisfies Meta<typeof ColorPickerHarness>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const BlueSelected: Story = { args: { selected: 'blue' } };
