/*
 * Shows the carousel with two bundled sample images. The component takes URLs, so each image
 * module is turned into a URI through expo-asset first. The decorator gives the story a fixed
 * height to fill.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { Asset } from 'expo-asset';
import { BANKNOTES_IMAGE, COINS_IMAGE } from '@/static/images/storybook/sampleImages';
import { ImageFadeCarousel } from './ImageFadeCarousel';

const IMAGES = [COINS_IMAGE, BANKNOTES_IMAGE];

const meta = {
  component: ImageFadeCarousel,
  decorators: [
    (Story) => (
      <View className="m-default h-60">
        <Story />
      </View>
    ),
  ],
  parameters: { visualDiff: false },
  args: { imageUrls: IMAGES.map((image) => Asset.fromModule(image).uri) },
} satisfies Meta<typeof ImageFadeCarousel>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
