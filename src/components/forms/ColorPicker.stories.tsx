import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { ColorPicker } from './ColorPicker';

const meta = {
  component: ColorPicker,
  parameters: { layout: 'fullscreen' },
  args: { colors: ['orange', 'red', 'yellow', 'green', 'blue', 'purple'], selected: 'green', onSelect: fn() },
} satisfies Meta<typeof ColorPicker>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
