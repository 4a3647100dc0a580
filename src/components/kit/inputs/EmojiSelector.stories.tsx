/*
 * Shows the emoji picker full screen with eight columns and a "Remove" button, its callbacks
 * replaced by mocks that record each call in the catalogue.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { EmojiSelector } from './EmojiSelector';

const meta = {
  component: EmojiSelector,
  decorators: [inView('flex-1 bg-background-primary')],
  parameters: { layout: 'fullscreen' },
  args: { allowClear: true, columns: 8, onEmojiSelected: fn(), onCancel: fn() },
} satisfies Meta<typeof EmojiSelector>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
