/*
 * Shows the cover with its own default title and with the one that CameraView gives it during an
 * upload.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { LoadingView } from './LoadingView';

const meta = {
  component: LoadingView,
  decorators: [inView('min-h-150 flex-1')],
} satisfies Meta<typeof LoadingView>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const UploadingPhoto: Story = { args: { title: 'Uploading photo...' } };
