/*
 * Shows the picture viewer in the catalogue with a picture, while loading and without an address.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Asset } from 'expo-asset';
import { fn } from 'storybook/test';
import { TEXT_CONTROL, TOGGLE } from '@/catalogue/specimens';
import { BANKNOTES_IMAGE } from '@/catalogue/images/sampleImages';
import { AttachmentDetail } from './AttachmentDetail';

/**
 * The viewer takes an address, not a bundled module, so the sample image is resolved to its `uri`
 * first.
 */
const { uri } = Asset.fromModule(BANKNOTES_IMAGE);

const meta = {
  component: AttachmentDetail,
  parameters: { layout: 'fullscreen' },
  args: { handleDelete: fn() },
  argTypes: { uri: TEXT_CONTROL, isLoading: TOGGLE },
} satisfies Meta<typeof AttachmentDetail>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = { args: { uri } };

export const Loading: Story = { args: { uri, isLoading: true } };

/**
 * Without a `uri` no picture is mounted, so the viewer stays in its initial loading state.
 */
export const NoAttachment: Story = {};
