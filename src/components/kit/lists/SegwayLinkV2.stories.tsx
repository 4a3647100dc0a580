/*
 * Catalogue stories for the rounded-section row. The shared args mark the row as both first and
 * last, so a row shown alone has all four corners rounded and no line below.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { SegwayLinkV2 } from './SegwayLinkV2';

const meta = {
  component: SegwayLinkV2,
  decorators: [inView('bg-background-page p-default')],
  args: { title: 'Notifications', icon: 'bell', isFirstInSection: true, isLastInSection: true, onPress: fn() },
} satisfies Meta<typeof SegwayLinkV2>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Section: Story = {
  // Takes only `onPress` from the args. Spreading them all would make every row first and last at
  // once, which would round each one and drop the lines between them.
  render: ({ onPress }) => (
    <>
      <SegwayLinkV2 isFirstInSection icon="bell" title="Notifications" onPress={onPress} />
      <SegwayLinkV2 hasNewBadge icon="tag" title="Tags" subtitle="Group transactions your way" onPress={onPress} />
      <SegwayLinkV2 external icon="help-circle" title="Help center" onPress={onPress} />
      <SegwayLinkV2 isLastInSection icon="trash-2" title="Delete account" color="content.danger" onPress={onPress} />
    </>
  ),
};
