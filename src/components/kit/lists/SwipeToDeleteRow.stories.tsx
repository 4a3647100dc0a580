/*
 * Catalogue stories for the row with a single delete button, once with the word and once with an
 * icon.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { SegwayLink } from './SegwayLink';
import { SwipeToDeleteRow } from './SwipeToDeleteRow';

const meta = {
  component: SwipeToDeleteRow,
  decorators: [inView('bg-background-page py-default')],
  args: {
    name: 'row',
    onDelete: fn(),
    children: <SegwayLink title="Swipe me to the left" showDivider={false} onPress={fn()} />,
  },
} satisfies Meta<typeof SwipeToDeleteRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * Only the icon is added to the shared args; it also narrows the button from 80 to 66.
 */
export const WithIcon: Story = { args: { icon: 'trash-2' } };
