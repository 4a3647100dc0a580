/*
 * Shows the MX screen in Storybook, inside a modal context and with a sample address. It is left
 * out of the visual comparison, because what it shows comes from outside.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { MXConnectScreenRoute } from '../routes';

const meta = {
  component: MXConnectScreenRoute,
  decorators: [withModalContext],
  args: { connectUrl: 'https://widgets.example.com/connect/sample', onSuccess: fn() },
  // The widget loads an outside address.
  parameters: { visualDiff: false },
} satisfies Meta<typeof MXConnectScreenRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
