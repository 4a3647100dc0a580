/*
 * Shows the tooltip full screen in the catalogue, once with a title and text alone and once with
 * rows and a button as well.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { TooltipModal } from './TooltipModal';

const meta = {
  component: TooltipModal,

  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
  args: { title: 'Net worth', text: 'Everything you own, less everything you owe.' },
} satisfies Meta<typeof TooltipModal>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * These args are merged over those of `meta`, so the title and text stay. `fn()` records presses
 * and does nothing else.
 */
export const WithRowsAndButton: Story = {
  args: {
    textRows: [
      { left: 'Assets', right: '$182,400' },
      { left: 'Liabilities', right: '$41,950' },
    ],
    button: { displayText: 'Learn more', onPress: fn() },
  },
};
