/*
 * Shows the overlay over a small invitation, once covering it and once hidden, with both stories
 * sharing the same args.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';

import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';

import { ScreenOverlay } from './ScreenOverlay';

/**
 * `hidden` has to be given as false, because the component takes true when it is left out and
 * would return the bare children.
 */
const meta = {
  component: ScreenOverlay,
  parameters: { layout: 'fullscreen' },
  args: {
    hidden: false,
    onPress: fn(),
    children: (
      <QelView className="gap-default p-gutter">
        <QelText>Invite someone to share this household with you.</QelText>
        <QelButton variant="primary" onPress={fn()}>
          Invite a member
        </QelButton>
      </QelView>
    ),
  },
} satisfies Meta<typeof ScreenOverlay>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Covering: Story = {};
/**
 * Here the button underneath can be pressed again.
 */
export const Hidden: Story = { args: { hidden: true } };
