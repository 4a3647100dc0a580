/*
 * Shows the emoji picker full screen in a modal context, with a spy as its handler.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { EmojiPickerModal } from './EmojiPickerModal';

export default {
  component: EmojiPickerModal,
  decorators: [withModalContext],
  parameters: { layout: 'fullscreen' },
} satisfies Meta<typeof EmojiPickerModal>;

export const Default: StoryObj<typeof EmojiPickerModal> = { args: { onEmojiSelected: fn() } };
