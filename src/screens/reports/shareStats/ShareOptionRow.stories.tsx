/*
 * Shows the share row alone with a title, with another icon and colour, with no title, and stacked
 * three high. The first three states merge their own args over the shared ones, while the stack
 * renders its rows itself.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { lightPalette } from '@/theme/palettes';
import { ShareOptionRow } from './ShareOptionRow';

const { blue, green, orange, purple } = lightPalette;

const meta = {
  component: ShareOptionRow,
  decorators: [inColumn()],
  args: { title: 'Copy link', icon: 'copy', color: blue, onPress: fn() },
} satisfies Meta<typeof ShareOptionRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const EmailShare: Story = { args: { title: 'Send via email', icon: 'mail', color: orange } };
/**
 * An explicit undefined replaces the shared "Copy link", which leaves the chip alone in the middle
 * of the row.
 */
export const IconOnly: Story = { args: { title: undefined, icon: 'share', color: green } };
export const Stack: Story = {
  // Takes no args, so changes to the controls don't reach these three rows.
  render: () => (
    <>
      <ShareOptionRow title="Messages" icon="message-circle" color={green} onPress={fn()} />
      <ShareOptionRow title="Email" icon="mail" color={blue} onPress={fn()} />
      <ShareOptionRow title="Copy link" icon="copy" color={purple} onPress={fn()} />
    </>
  ),
};
