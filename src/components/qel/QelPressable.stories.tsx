/*
 * Shows the bare pressable with its haptic, minimum-area and disabled options. Every story spreads
 * its args onto one pressable and differs in them or in the text inside.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, TOGGLE } from '@/catalogue/specimens';
import { QelPressable } from './QelPressable';
import { QelText } from './QelText';

/**
 * A story's `className` replaces the shared one instead of adding to it, so each story that sets
 * one has to include this again.
 */
const BOX = 'rounded-md border border-border-primary active:bg-background-secondary-hover';

const meta = {
  component: QelPressable,
  decorators: [inColumn('items-start')],
  args: {
    accessibilityRole: 'button',
    accessibilityLabel: 'Demo pressable',
    useHapticFeedback: false,
    useMinimumArea: false,
    className: `${BOX} px-default py-sm`,
  },
  render: (args) => (
    <QelPressable {...args}>
      <QelText>Tap me</QelText>
    </QelPressable>
  ),
  argTypes: { useHapticFeedback: TOGGLE, useMinimumArea: TOGGLE, disabled: TOGGLE },
} satisfies Meta<typeof QelPressable>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const WithHapticFeedback: Story = { args: { useHapticFeedback: true } };

/**
 * The padding is cut down so that the box is small enough for the minimum area to matter.
 */
export const WithMinimumArea: Story = {
  args: { useMinimumArea: true, className: `${BOX} px-2xs py-3xs` },
  render: (args) => (
    <QelPressable {...args}>
      <QelText size="xs">Tiny target</QelText>
    </QelPressable>
  ),
};

/**
 * The dimming comes from the `opacity-50` class given here, next to the `disabled` flag.
 */
export const Disabled: Story = {
  args: { disabled: true, className: `${BOX} px-default py-sm opacity-50` },
  render: (args) => (
    <QelPressable {...args}>
      <QelText>Disabled (consumer styles dim)</QelText>
    </QelPressable>
  ),
};
