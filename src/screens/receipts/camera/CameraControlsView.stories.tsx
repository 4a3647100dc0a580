/*
 * Shows the camera controls in the catalogue with the flash off, on and absent. The stories share
 * one set of args and override just what differs, on a black ground against which the white parts
 * stand out.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView, selectOf } from '@/catalogue/specimens';
import { CameraControlsView } from './CameraControlsView';

const meta = {
  component: CameraControlsView,
  decorators: [inView('min-h-150 flex-1 bg-black')],
  args: {
    hasFlash: true,
    flashMode: 'off',
    onDismiss: fn(),
    onSelectFromGallery: fn(),
    onCapturePhoto: fn(),
    onToggleFlashMode: fn(),
  },
  argTypes: { flashMode: selectOf(['off', 'on']) },
} satisfies Meta<typeof CameraControlsView>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const NoFlash: Story = { args: { hasFlash: false } };
export const FlashOn: Story = { args: { flashMode: 'on' } };
