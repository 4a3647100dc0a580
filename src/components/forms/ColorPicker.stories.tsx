/*
 * Shows the colour picker full screen in a modal context, with eight hex codes to choose from.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { ColorPicker } from './ColorPicker';

/**
 * `selected` has to equal one of the colours to the letter for the tick to show; here it is the
 * fourth.
 */
const meta = {
  component: ColorPicker,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
  args: {
    colors: ['#E8625E', '#F1924C', '#F4C84B', '#69B868', '#4FA3D1', '#5C6BC0', '#8E6FC0', '#C45D9C'],
    selected: '#69B868',
    onSelect: fn(),
  },
} satisfies Meta<typeof ColorPicker>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
