import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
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
  args: { source: require('../../static/images/storybook/tax-forms-with-calculator.jpg'), alt: 'A receipt' },
} satisfies Meta<typeof PinchableImage>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Dismissable: Story = {
  render: (args) => (
    <SwipeToDismissContainer>
      <PinchableImage {...args} />
    </SwipeToDismissContainer>
  ),
};
