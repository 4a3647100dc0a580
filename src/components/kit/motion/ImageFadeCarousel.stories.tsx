/*
 * Shows the carousel taking turns between two sample pictures at its default interval.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Asset } from 'expo-asset';
import { inView } from '@/catalogue/specimens';
import { BANKNOTES_IMAGE, COINS_IMAGE } from '@/catalogue/images/sampleImages';
import { ImageFadeCarousel } from './ImageFadeCarousel';

const IMAGES = [COINS_IMAGE, BANKNOTES_IMAGE];

/**
 * The carousel takes addresses as strings, so `Asset` turns each bundled image into its URI first.
 */
const meta = {
  component: ImageFadeCarousel,
  decorators: [inView('m-default h-60')],
  parameters: { visualDiff: false },
  args: { imageUrls: IMAGES.map((image) => Asset.fromModule(image).uri) },
} satisfies Meta<typeof ImageFadeCarousel>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
