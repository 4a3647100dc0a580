/*
 * Rains confetti over a success screen, once by default and without end in the second story.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { Empty } from '../feedback/Empty';
import { Confetti } from './Confetti';

const meta = {
  component: Confetti,
  decorators: [inView('flex-1')],
  parameters: { layout: 'fullscreen' },
  // The confetti comes beside the content, not around it, because it stretches over their common
  // parent.
  render: (args) => (
    <>
      <Empty icon="check" iconVariant="success" title="Goal reached" />
      <Confetti {...args} />
    </>
  ),
} satisfies Meta<typeof Confetti>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Continuous: Story = { args: { continuous: true } };
