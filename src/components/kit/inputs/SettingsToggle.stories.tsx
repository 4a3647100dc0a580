/*
 * Shows the settings switch turned on, with an icon and a small switch, and disabled. Nothing
 * keeps the value here, so a press only reports to the mock.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { SettingsToggle } from './SettingsToggle';

const meta = {
  component: SettingsToggle,
  decorators: [inView('bg-background-page py-default')],
  args: { text: 'Weekly summary', subtitle: 'A short recap every Sunday evening.', value: true, onValueChange: fn() },
} satisfies Meta<typeof SettingsToggle>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The undefined subtitle takes away the one from the shared args.
 */
export const WithIcon: Story = {
  args: { iconName: 'bell', subtitle: undefined, value: false, smallSwitch: true, showDivider: true },
};

export const Disabled: Story = { args: { disabled: true } };
