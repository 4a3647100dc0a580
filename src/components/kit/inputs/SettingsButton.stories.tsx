/*
 * Shows the settings row with its primary button, with icons and a divider, and with the secondary
 * button.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { SettingsButton } from './SettingsButton';

const meta = {
  component: SettingsButton,
  decorators: [inView('bg-background-page py-default')],
  args: {
    text: 'Export your data',
    subtitle: 'We send you a file with every transaction.',
    buttonText: 'Export',
    onPress: fn(),
  },
} satisfies Meta<typeof SettingsButton>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * Covers both icon props at once: one stands before the text, the other inside the button.
 */
export const WithIcons: Story = {
  args: { iconName: 'database', buttonIcon: 'download', buttonSize: 'medium', showDivider: true },
};

/**
 * The only story with the button disabled, so it is also the place to see that look.
 */
export const Secondary: Story = { args: { useDefaultButton: true, disabled: true } };
