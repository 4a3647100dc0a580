/*
 * Shows the camera view in the catalogue on a tall black ground, with both callbacks mocked.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { CameraView } from './CameraView';

const meta = {
  component: CameraView,
  decorators: [inView('min-h-150 flex-1 bg-black')],
  args: { onDismiss: fn(), onConfirm: fn() },
} satisfies Meta<typeof CameraView>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * The photo library opens by itself here, over whatever the view draws, so this story is kept out
 * of visual comparison.
 */
export const OpenGalleryOnMount: Story = { args: { openGalleryOnMount: true }, parameters: { visualDiff: false } };
