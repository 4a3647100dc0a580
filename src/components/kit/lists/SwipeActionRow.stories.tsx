/*
 * Catalogue story for a row that uncovers two buttons when dragged to the left. The covered
 * content is a `SegwayLink` with its own press handler, so a press and a swipe can be tried on the
 * same row.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { lightTheme } from '@/theme/Theme';
import { Icon, type IconName } from '../media/Icon';
import { SegwayLink } from './SegwayLink';
import { SwipeActionRow, type SwipeActionButton } from './SwipeActionRow';

/**
 * Each button is 66 wide, so two make a strip of 132. The strip starts shifted right by that sum
 * and reaches zero offset when the row has moved by -132.
 */
const action = (accessibilityLabel: string, icon: IconName, backgroundColor: string): SwipeActionButton => ({
  accessibilityLabel,
  backgroundColor,
  width: 66,
  component: <Icon name={icon} size={22} color="content.white" />,
  onPress: fn(),
});

const meta = {
  component: SwipeActionRow,
  decorators: [inView('bg-background-page py-default')],
  args: {
    rightButtons: [
      action('Edit', 'edit-2', lightTheme.color.blue9),
      action('Delete', 'trash-2', lightTheme.color.red9),
    ],
    children: <SegwayLink title="Swipe me to the left" showDivider={false} onPress={fn()} />,
  },
} satisfies Meta<typeof SwipeActionRow>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
