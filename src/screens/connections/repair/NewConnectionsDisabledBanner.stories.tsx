/*
 * Shows the banner in Storybook with a two-sentence message and with a short one, to compare how
 * each fits. The default message comes from `meta.args`, which `ShortMessage` overrides.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { NewConnectionsDisabledBanner } from './NewConnectionsDisabledBanner';

const meta = {
  component: NewConnectionsDisabledBanner,
  decorators: [inView('p-default')],
  args: {
    message: 'This institution is experiencing connectivity issues. New connections are temporarily disabled.',
  },
} satisfies Meta<typeof NewConnectionsDisabledBanner>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
export const ShortMessage: StoryObj<typeof meta> = { args: { message: 'New connections are temporarily disabled.' } };
