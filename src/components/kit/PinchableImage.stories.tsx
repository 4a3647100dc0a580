/*
 * Shows a pinchable image over the full screen, alone and inside a container that can be swiped
 * away. The decorator clips what goes beyond its bounds, so an enlarged image stays inside the
 * story.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { TAX_FORMS_IMAGE } from '@/static/images/storybook/sampleImages';
import { PinchableImage } from './PinchableImage';
import { SwipeToDismissContainer } from './SwipeToDismissContainer';

const meta = {
  component: PinchableImage,
  decorators: [
    (Story) => (
      <View className="flex-1 overflow-hidden">
        <Story />
      </View>
    ),
  ],
  parameters: { layout: 'fullscreen' },
  args: { source: TAX_FORMS_IMAGE, alt: 'A receipt' },
} satisfies Meta<typeof PinchableImage>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Dismissable: Story = {
  // Nests the image in the swipe container, so the two can be tried together on one picture.
  render: (args) => (
    <SwipeToDismissContainer>
      <PinchableImage {...args} />
    </SwipeToDismissContainer>
  ),
};
