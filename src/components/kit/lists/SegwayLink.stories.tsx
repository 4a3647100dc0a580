/*
 * Catalogue stories for the link row, on the page background and with a mock press handler shared
 * through `args`. The gallery spreads those args first in each row, so the props written after
 * them win.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { SegwayLink } from './SegwayLink';

const meta = {
  component: SegwayLink,
  decorators: [inView('bg-background-page py-default')],
  args: { title: 'Notifications', onPress: fn() },
} satisfies Meta<typeof SegwayLink>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Gallery: Story = {
  render: (args) => (
    <>
      <SegwayLink {...args} showDivider={false} icon="bell" subtitle="Choose what we tell you about" />
      <SegwayLink {...args} title="Help center" external />
      <SegwayLink {...args} title="More options" local />
    </>
  ),
};
