/*
 * Shows the debug settings in Storybook through their route, at full screen and inside the modal
 * context decorator.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { DebugSettingsScreenRoute } from '../routes';

const meta = {
  component: DebugSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
