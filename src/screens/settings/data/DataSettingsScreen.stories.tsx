/*
 * Shows the data settings screen at full size through its route, inside the modal context that the
 * catalogue provides.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { DataSettingsScreenRoute } from '../routes';

const meta = {
  component: DataSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
