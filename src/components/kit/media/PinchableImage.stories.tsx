/*
 * Catalogue stories for the zoomable picture, full screen and with overflow hidden, so that a
 * zoomed picture is cut at the edge of the view.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { TAX_FORMS_IMAGE } from '@/catalogue/images/sampleImages';
import { PinchableImage } from './PinchableImage';
import { SwipeToDismissContainer } from '../motion/SwipeToDismissContainer';

const meta = {
  component: PinchableImage,
  decorators: [inView('flex-1 overflow-hidden')],
  parameters: { layout: 'fullscreen' },
  args: { source: TAX_FORMS_IMAGE, 'aria-label': 'A receipt' },
} satisfies Meta<typeof PinchableImage>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Dismissable: Story = {
  // Puts the picture inside the dismissing container, to try the pinch and double tap together
  // with its swipe.
  render: (args) => (
    <SwipeToDismissContainer>
      <PinchableImage {...args} />
    </SwipeToDismissContainer>
  ),
};
