/*
 * Shows the toast card with both texts, with the title only, with a button and as a pressable
 * card. Each story overrides the texts that the meta supplies.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { Toast } from './Toast';

const meta: Meta<typeof Toast> = {
  component: Toast,
  decorators: [inColumn()],
  args: { title: 'Transaction saved', subtitle: 'We updated the category and split automatically.' },
};
export default meta;

type Story = StoryObj<typeof Toast>;

export const Default: Story = {};

/**
 * The subtitle is set to undefined on purpose: leaving it out would keep the one from the meta.
 */
export const TitleOnly: Story = { args: { title: 'Synced', subtitle: undefined } };

export const WithButton: Story = {
  args: {
    title: 'Transaction deleted',
    subtitle: 'You can undo this action.',
    button: { text: 'Undo', onPress: fn() },
  },
};

export const Pressable: Story = {
  args: { title: 'New notification', subtitle: 'Tap to view details.', onPress: fn() },
};
